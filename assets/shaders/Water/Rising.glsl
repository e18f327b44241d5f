// rate 15
// Fills the screen from below up to a share of its height.
uniform float _BaseHeight;
uniform float _Turbulence; // 0.2
uniform vec4 _Color; // 1,1,1,1
uniform vec4 _Deep; // 0.12,0.34,0.78,0.36
uniform vec4 _Shallow; // 0.36,0.74,1,0.28
uniform vec4 _Foam; // 0.92,0.98,1,0.9

vec4 paint()
{
    vec2 at = gl_FragCoord.xy / screen;
    float wide = at.x * screen.x / screen.y;
    float swell = sin(wide * 9.0 + time * 1.7) * 0.5 + sin(wide * 17.0 - time * 2.3) * 0.3 + sin(wide * 31.0 + time * 3.1) * 0.2;
    float depth = _BaseHeight + swell * (0.003 + 0.012 * _Turbulence) - at.y;
    float pixel = 1.0 / screen.y;
    float inside = smoothstep(-pixel, pixel, depth);
    vec4 water = mix(_Shallow, _Deep, smoothstep(0.0, 0.5, depth));
    // Threads of light below the surface.
    float thread = abs(noise(vec2(wide * 6.0 + time * 0.25, at.y * 14.0)) - noise(vec2(wide * 5.0 - time * 0.2, at.y * 11.0 + 9.0)));
    water.rgb += (1.0 - smoothstep(0.0, 0.09, thread)) * smoothstep(0.22, 0.02, depth) * 0.1;
    water = mix(water, _Foam, 1.0 - smoothstep(0.004, 0.007, depth));
    return tint(covered(water.rgb, water.a * inside), _Color) * color.a;
}
