// Another hue in degrees, more or less colour and light.
uniform float _Hue;
uniform float _Saturation; // 1
uniform float _Value; // 1
uniform vec4 _Tint; // 1,1,1,1

vec4 paint()
{
    vec4 seen = picture();
    float turn = radians(_Hue);
    // Turning the colour about the line of greys keeps its lightness.
    vec3 grey = vec3(0.57735);
    vec3 turned = seen.rgb * cos(turn) + cross(grey, seen.rgb) * sin(turn) + grey * dot(grey, seen.rgb) * (1.0 - cos(turn));
    float light = dot(turned, vec3(0.3, 0.59, 0.11));
    return tint(vec4(mix(vec3(light), turned, _Saturation) * _Value, seen.a), _Tint);
}
