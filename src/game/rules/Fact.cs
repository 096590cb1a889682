namespace rules;

/// <summary>One number that stories write down and read again: whether a tutorial was seen, how far somebody's story has come.</summary>
public sealed class Fact
{
    private int _encounter;

    /// <summary>Tells every value that is set, also when it is the old one.</summary>
    public event Action<int>? OnChange;

    public required int ID { get; init; }
    public required string Name { get; init; }

    /// <summary>0 as long as nothing has been written down.</summary>
    public int Encounter
    {
        get => _encounter;
        set
        {
            _encounter = value;
            OnChange.Tell(value, Stage.Current.Log);
        }
    }

    public bool IsSet => _encounter != 0;
    public bool IsZero => _encounter == 0;

    /// <summary>Forgets the value, and tells nobody.</summary>
    public void Clear() => _encounter = 0;
}
