namespace rules;

/// <summary>A number that the story stores, such as whether a tutorial was seen or how far a villager's story has got.</summary>
public sealed class Fact
{
    private int _value;

    /// <summary>Raised with each assigned value, even if it is the old one.</summary>
    public event Action<int>? OnChange;

    public required int ID { get; init; }
    public required string Name { get; init; }

    /// <summary>The fact's value: 0 until the story sets it.</summary>
    public int Encounter
    {
        get => _value;
        set
        {
            _value = value;
            OnChange.RaiseSafely(value, Stage.Current.Log);
        }
    }

    /// <summary>Whether the value isn't 0.</summary>
    public bool IsSet => _value != 0;
    public bool IsZero => _value == 0;

    /// <summary>Sets the value to 0 without raising an event.</summary>
    public void Clear() => _value = 0;
}
