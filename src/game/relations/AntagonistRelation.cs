using System.Text.Json;
using actor;
using core;

namespace relation;

/// <summary>How patient somebody who makes demands is with her. No hearts are to be won there.</summary>
public sealed class AntagonistRelation(IActor actor) : ActorRelation(actor)
{
    public const int MostPatience = 100;

    // Both stand still until there are demands. Saves know of them already.
    private int _counter = MostPatience / 2;
    private int _currentQuest;

    /// <summary>How much is left of it.</summary>
    public int Counter => _counter;

    public override void AddRelation(int points) { }

    public override string Serialize() => JsonSerializer.Serialize(new
    {
        relationSerializeData = Write(),
        counter = _counter,
        currentQuest = _currentQuest,
    });

    public override void Deserialize(SavedPart saved)
    {
        base.Deserialize(saved);
        _counter = Math.Clamp(saved.Read("counter", _counter), 0, MostPatience);
        _currentQuest = saved.Read("currentQuest", 0);
    }
}
