// Water that flows through its picture: bent by small waves, with lights on their crests.
// whole
uniform float _Moment; // 0
uniform float _VelocityX;
uniform float _VelocityY;
uniform vec4 _WaterColor; // 0.55,0.8,0.95,1
uniform float _Specular; // 0.5
uniform vec4 _Color; // 1,1,1,1
uniform float _Intensity; // 0.02

vec4 paint()
{
    vec2 flow = spot * 6.0 - vec2(_VelocityX, _VelocityY) * _Moment;
    float wave = noise(flow) - noise(flow * 1.9 + 7.0);
    vec4 seen = pictureAt(clamp(spot + vec2(wave, -wave) * _Intensity, 0.001, 0.999));
    float crest = smoothstep(0.45, 0.6, wave) * _Specular;
    return tint(vec4(seen.rgb * _WaterColor.rgb + crest * seen.a, seen.a), _Color);
}
