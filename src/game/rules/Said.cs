using System.Text.RegularExpressions;
using actor;
using core;

namespace rules;

/// <summary>The numbers and names in a sentence of an author, in their order.</summary>
public readonly struct Said(GroupCollection parts, ContentNames names)
{
    public string this[int part] => parts[part + 1].Value;

    /// <summary>The asset of this name, or any other value that authors write as a text.</summary>
    public T Get<T>(int part) => names.Get<T>(this[part]);

    public SceneData Place(int part) => SceneData.Named(this[part], names);

    /// <summary>Somebody who can be fond of her, which she herself is not asked.</summary>
    public ActorSearcher Villager(int part)
    {
        var who = Get<ActorSearcher>(part);
        return who.data is PlayerData ? throw new FormatException($"{who.data} has no hearts for herself") : who;
    }

    /// <summary>All assets whose names stand there with an "or" between them.</summary>
    public IEnumerable<T> GetAll<T>(int part) => this[part].Split(" or ").Select(names.Get<T>);
}
