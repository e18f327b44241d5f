// whole
// Smeared along a movement, in shares of the picture's size.
uniform vec4 _Direction;
uniform vec4 _Color; // 1,1,1,1

const int steps = 8;

vec4 paint()
{
    vec4 sum = vec4(0.0);
    for (int i = 0; i < steps; i++)
        sum += pictureAt(spot + _Direction.xy * (float(i) / float(steps)));
    return tint(sum / float(steps), _Color);
}
