// Rays of light around the middle of a plain square.
uniform float _Moment; // 0
uniform float _RaysSpeed; // 1
uniform float _Intensity; // 1
uniform vec4 _Color; // 1,1,1,1

vec4 paint()
{
    vec2 off = spot * 2.0 - 1.0;
    float angle = atan(off.y, off.x);
    float far = length(off);
    float turn = _Moment * _RaysSpeed * 0.2;
    float rays = 0.5 + 0.5 * sin(angle * 8.0 + turn * 6.0);
    rays = rays * 0.6 + (0.5 + 0.5 * sin(angle * 5.0 - turn * 4.0)) * 0.4;
    float light = smoothstep(0.25, 0.85, rays) * pow(max(1.0 - far, 0.0), 1.4) * _Intensity;
    // Added to what lies behind.
    return vec4(_Color.rgb * _Color.a * light, 0.0) * color.a;
}
