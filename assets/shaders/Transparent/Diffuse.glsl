uniform vec4 _Color; // 1,1,1,1

vec4 paint() { return tint(picture(), _Color); }
