// A picture that fills in the order that a mask's darkness gives.
uniform sampler2D _BaseTex;
uniform sampler2D _MaskTex;
uniform float _Progress;
uniform vec4 _Color; // 1,1,1,1

vec4 paint()
{
    float reached = smoothstep(-0.02, 0.02, _Progress * 1.04 - 0.02 - textureLod(_MaskTex, spot, 0.0).r);
    return tint(textureLod(_BaseTex, spot, 0.0) * color * reached, _Color);
}
