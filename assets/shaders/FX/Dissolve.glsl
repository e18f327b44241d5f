// Eaten away in flakes with a glowing edge: whole at 0, gone at 1.
uniform float _Threshold;
uniform vec4 _Color; // 1,1,1,1

vec4 paint()
{
    vec4 seen = tint(picture(), _Color);
    float flake = noise(spot * 9.0) * 0.7 + noise(spot * 23.0) * 0.3;
    float left = flake - (_Threshold * 1.1 - 0.05);
    if (left < 0.0)
        return vec4(0.0);
    float edge = 1.0 - smoothstep(0.0, 0.08, left);
    return vec4(mix(seen.rgb, vec3(1.0, 0.86, 0.5) * seen.a, edge * step(0.001, _Threshold)), seen.a);
}
