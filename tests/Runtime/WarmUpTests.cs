/*
 * Checks that WarmUp.Run compiles methods ahead of their first call, by comparing the runtime's
 * count of compiled methods before and after calling a plain method, an iterator and a query over
 * a private struct.
 */
using System.Runtime;
using System.Runtime.CompilerServices;

namespace Lirra.Tests.Runtime;

public class WarmUpTests
{
    /// <summary>
    /// If this were inlined, it would be compiled as part of its caller and the count would prove
    /// nothing.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static int CalledOnce(int value) => value * 3 % 7;

    static IEnumerator Steps()
    {
        yield return 5 * 3 % 7;
    }

    readonly record struct Pair(int Left, float Right);

    [MethodImpl(MethodImplOptions.NoInlining)]
    static int Queried()
    {
        var pairs = new List<Pair>();
        for (var i = 0; i < 9; i++)
            pairs.Add(new(i, i));
        return pairs.Where(static pair => pair.Left > 2).ToArray().Length;
    }

    static long Compiled => JitInfo.GetCompiledMethodCount(currentThread: true);

    [Fact]
    public void WhatIsCalledForTheFirstTimeIsCompiledAlready()
    {
        WarmUp.Run([typeof(Program).Assembly, typeof(WarmUp).Assembly, typeof(WarmUpTests).Assembly]);
        var steps = Steps();
        _ = Compiled;                               // asking may take something of its own
        var before = Compiled;
        var result = CalledOnce(5);
        var hasStepped = steps.MoveNext();
        var length = Queried();
        var after = Compiled;
        // 5 * 3 % 7 is 1, and of the numbers 0 to 8 six are above 2.
        Assert.Equal((1, true, 6, before), (result, hasStepped, length, after));
    }
}
