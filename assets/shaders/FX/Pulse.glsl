// Breathes light, to say: touch me.
uniform vec4 _Color; // 1,1,1,1

vec4 paint()
{
    vec4 seen = tint(picture(), _Color);
    return vec4(seen.rgb * (1.12 + 0.12 * sin(time * 4.0)), seen.a);
}
