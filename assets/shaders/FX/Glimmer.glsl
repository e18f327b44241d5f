// rate 15
// A light that breathes by itself, each where it stands in its own time.
uniform float _Speed; // 1.6
uniform float _Low; // 0.55
uniform vec4 _Color; // 1,1,1,1

vec4 paint()
{
    // The picture's middle, from how place and spot run across the screen.
    vec2 size = vec2(dFdx(place.x) / max(dFdx(spot.x), 1e-6), dFdy(place.y) / max(dFdy(spot.y), 1e-6));
    vec2 middle = place - (spot - 0.5) * size;
    float own = middle.x * 5.3 + middle.y * 3.1;
    float breath = 0.5 + 0.3 * sin(time * _Speed + own) + 0.2 * sin(time * _Speed * 2.7 + own * 1.7);
    return tint(picture(), _Color) * mix(_Low, 1.0, breath);
}
