namespace Lirra.Game;

/// <summary>Visits an array's elements in an order that looks random and never gives the same one twice in a row.</summary>
public sealed class RandomPrime<T>(T[] elements)
{
    readonly T[] _elements = elements;
    int _skip;
    int _nextMember;

    public T? GetNext()
    {
        var n = _elements.Length;
        if (n < 2)
            return n == 0 ? default : _elements[0];
        while (_skip % n == 0)
            _skip = n * n * (Random.Shared.Next(n) + 1) + n * (Random.Shared.Next(n) + 1) + Random.Shared.Next(n) + 1;
        do
            _nextMember = (_nextMember + _skip) % n;
        while (_nextMember < 0);
        _skip++;
        return _elements[_nextMember];
    }
}
