// One turn of the round world: what lies before the angle, or the rest.
uniform float _Angle;
uniform float _Offset;
uniform float _Inverse;
uniform vec4 _Color; // 1,1,1,1

const float circle = 6.2831853;

vec4 paint()
{
    float at = mod(atan(place.y, place.x) + _Offset, circle);
    bool isBefore = at <= mod(_Angle, circle);
    if (isBefore == (_Inverse > 0.5))
        discard;
    return tint(picture(), _Color);
}
