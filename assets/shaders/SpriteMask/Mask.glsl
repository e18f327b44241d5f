// mask
uniform vec4 _Color; // 1,1,1,1

vec4 paint()
{
    vec4 seen = tint(picture(), _Color);
    if (seen.a < 0.5)
        discard;
    return seen;
}
