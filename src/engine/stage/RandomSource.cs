namespace engine;

/// <summary>Random number generator. Tests seed it to get repeatable results.</summary>
public sealed class RandomSource(int? seed = null)
{
    private Random _random = Create(seed);

    /// <summary>Restarts the sequence: the same one for a seed, otherwise a new one.</summary>
    public void Reseed() => _random = Create(seed);

    /// <summary>
    /// A random integer from <paramref name="from"/> up to, but not including, <paramref name="to"/>. If that isn't greater, the
    /// result is <paramref name="from"/>.
    /// </summary>
    public int Range(int from, int to) => to <= from ? from : _random.Next(from, to);

    /// <summary>A random number between the two, or <paramref name="from"/> if <paramref name="to"/> isn't greater.</summary>
    public float Range(float from, float to) => to <= from ? from : from + _random.NextSingle() * (to - from);

    public T Pick<T>(IReadOnlyList<T> list) => list[Range(0, list.Count)];

    private static Random Create(int? seed) => seed is { } number ? new Random(number) : new Random();
}
