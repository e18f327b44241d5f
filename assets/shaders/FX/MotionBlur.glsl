// First smears what moved since the last frame, then lays that over the sharp picture where the mask allows.
uniform mat4 _CurrentToPreviousViewProjectionMatrix;
uniform float _Distance;
uniform sampler2D _BlurTex;
uniform sampler2D _MaskTex;

const int steps = 8;

vec4 paint()
{
    if (pass == 1)
        return mix(picture(), textureLod(_BlurTex, spot, 0.0), textureLod(_MaskTex, spot, 0.0).r);
    vec4 before = _CurrentToPreviousViewProjectionMatrix * vec4(spot * 2.0 - 1.0, 0.0, 1.0);
    vec2 moved = (before.xy / before.w * 0.5 + 0.5 - spot) * (1.0 - _Distance);
    vec4 sum = vec4(0.0);
    for (int i = 0; i < steps; i++)
        sum += pictureAt(clamp(spot + moved * (float(i) / float(steps)), 0.0, 1.0));
    return sum / float(steps);
}
