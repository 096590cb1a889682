namespace engine;

/// <summary>The game's one source of chance. A test seeds it and knows what will happen.</summary>
public sealed class Chance(int? seed = null)
{
    private Random _random = Create(seed);

    /// <summary>With a seed, all that comes is as it was from the start, however much has been left to chance since.</summary>
    public void BeginAnew() => _random = Create(seed);

    /// <summary>
    /// A whole number from <paramref name="from"/> up to, but not including,
    /// <paramref name="to"/>. An empty range gives its lower end.
    /// </summary>
    public int Range(int from, int to) => to <= from ? from : _random.Next(from, to);

    /// <summary>Any number between the two, ends included. An empty range gives its lower end.</summary>
    public float Range(float from, float to) => to <= from ? from : from + _random.NextSingle() * (to - from);

    public T Pick<T>(IReadOnlyList<T> list) => list[Range(0, list.Count)];

    private static Random Create(int? seed) => seed is { } number ? new Random(number) : new Random();
}
