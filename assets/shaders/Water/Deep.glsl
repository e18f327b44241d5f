// The calm part of "Rising", where no light plays: it looks the same in every frame.
uniform float _BaseHeight;
uniform vec4 _Color; // 1,1,1,1
uniform vec4 _Deep; // 0.12,0.34,0.78,0.36
uniform vec4 _Shallow; // 0.36,0.74,1,0.28

vec4 paint()
{
    vec4 water = mix(_Shallow, _Deep, smoothstep(0.0, 0.5, _BaseHeight - gl_FragCoord.y / screen.y));
    return tint(covered(water.rgb, water.a), _Color) * color.a;
}
