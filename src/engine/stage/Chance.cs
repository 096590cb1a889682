namespace engine;

/// <summary>The game's one source of chance. A test seeds it and knows what will happen.</summary>
public sealed class Chance(int? seed = null)
{
    private readonly Random _random = seed is { } number ? new Random(number) : new Random();

    /// <summary>
    /// A whole number from <paramref name="from"/> up to, but not including,
    /// <paramref name="to"/>. An empty range gives its lower end.
    /// </summary>
    public int Range(int from, int to) => to <= from ? from : _random.Next(from, to);

    /// <summary>Any number between the two, ends included. An empty range gives its lower end.</summary>
    public float Range(float from, float to) => to <= from ? from : from + _random.NextSingle() * (to - from);

    public T Pick<T>(IReadOnlyList<T> list) => list[Range(0, list.Count)];
}
