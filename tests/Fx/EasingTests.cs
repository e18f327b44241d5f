/*
 * Checks the easing curves, which turn a share of the time into a share of the way. Reflection
 * gathers those that take a single number, and they are tested together at both ends; some are
 * also tested at a point between. Curves that need further parameters are called one by one.
 */
using Lirra.Game.CC;

namespace Lirra.Tests.Fx;

public class EasingTests
{
    /// <summary>
    /// Only static methods with one float parameter pass, so a new curve of that form is tested
    /// without being listed here. It must return a float too, or making the delegate fails.
    /// </summary>
    static IEnumerable<(string Name, Func<float, float> Curve)> Curves => typeof(tweenfunc).GetMethods().Concat(typeof(EasingFunctions).GetMethods())
        .Where(method => method.IsStatic && method.GetParameters() is [{ ParameterType: var type }] && type == typeof(float))
        .Select(method => ($"{method.DeclaringType!.Name}.{method.Name}", method.CreateDelegate<Func<float, float>>()));

    [Fact]
    public void CurvesRunFromNothingToAll()
    {
        // These two do not quite meet 0 and 1. The second misses both by the same amount, 1/2048.
        var odd = new Dictionary<string, (float, float)>
        {
            ["tweenfunc.expoEaseIn"] = (0, .999f),
            ["tweenfunc.expoEaseInOut"] = (.00048828125f, .99951171875f),
        };
        // Keeps the loop from passing merely because reflection found few curves or none.
        Assert.True(Curves.Count() > 40);
        foreach (var (name, curve) in Curves)
        {
            var (start, end) = odd.GetValueOrDefault(name, (0, 1));
            Assert.True(MathF.Abs(curve(0) - start) < 1e-6f && MathF.Abs(curve(1) - end) < 1e-6f, $"{name}: {curve(0)} to {curve(1)}");
        }
    }

    [Theory]
    [InlineData("easeBackOut", .7f, 1.0802f)]
    [InlineData("easeBackIn", .3f, -.0802f)]
    [InlineData("bounceTime", .5f, .765625f)]
    [InlineData("quartEaseOut", .5f, .9375f)]
    [InlineData("sineEaseOut", .5f, .7071068f)]
    [InlineData("cubicEaseInOut", .25f, .0625f)]
    [InlineData("circEaseInOut", .75f, .9330127f)]
    public void CurvesHaveTheirShape(string name, float time, float value)
        => Assert.Equal(value, Curves.First(curve => curve.Name == "tweenfunc." + name).Curve(time), .0001f);

    [Fact]
    public void CurvesWithParameters()
    {
        // At .1 the swing has shrunk to a half, and the sine at this point of a period of .3 is a
        // half too, which gives 1 + .25.
        Assert.Equal(1.25f, tweenfunc.elasticEaseOut(.1f, .3f), .0001f);
        // A period of 0 stands for the curve's own default, which is .45.
        Assert.Equal(tweenfunc.elasticEaseInOut(.3f, .45000002f), tweenfunc.elasticEaseInOut(.3f, 0));
        Assert.Equal(MathF.Sqrt(.3f), tweenfunc.easeOut(.3f, 2), .0001f);
        Assert.Equal(.3f, tweenfunc.customEase(.3f, null));
        Assert.Equal(.5f, tweenfunc.tweenTo(.5f, tweenfunc.TweenType.TWEEN_EASING_MAX, null), .0001f);
        // Without parameters the elastic curve takes a period of .3.
        Assert.Equal(tweenfunc.elasticEaseIn(.4f, .3f), tweenfunc.tweenTo(.4f, tweenfunc.TweenType.Elastic_EaseIn, null));
    }
}
