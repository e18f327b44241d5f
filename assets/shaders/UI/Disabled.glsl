// A control that does nothing now: pale and nearly without colour.
uniform vec4 _Color; // 1,1,1,1

vec4 paint()
{
    vec4 seen = picture();
    float light = dot(seen.rgb, vec3(0.3, 0.59, 0.11));
    vec3 pale = mix(mix(vec3(light), seen.rgb, 0.15), vec3(0.74, 0.68, 0.74) * seen.a, 0.35);
    return tint(vec4(pale, seen.a), _Color);
}
