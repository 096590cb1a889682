namespace rules;

/// <summary>A number that the story stores, such as whether a tutorial was seen or how far a villager's story has got.</summary>
public sealed class Fact
{
    private int _encounter;

    /// <summary>Raised with each assigned value, even if it is the old one.</summary>
    public event Action<int>? OnChange;

    public required int ID { get; init; }
    public required string Name { get; init; }

    /// <summary>The value. 0 until it is set.</summary>
    public int Encounter
    {
        get => _encounter;
        set
        {
            _encounter = value;
            OnChange.RaiseSafely(value, Stage.Current.Log);
        }
    }

    public bool IsSet => _encounter != 0;
    public bool IsZero => _encounter == 0;

    /// <summary>Sets the value to 0 without raising an event.</summary>
    public void Clear() => _encounter = 0;
}
