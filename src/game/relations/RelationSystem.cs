using System.Collections;
using actor;
using core;

namespace relation;

/// <summary>How fond the villagers are of her. The rest of the game asks through <see cref="RelationExtensions"/>.</summary>
public sealed class RelationSystem : IGameSystem
{
    private readonly OrderedDictionary<IActor, ActorRelation> _relations = [];

    public string Alias => "RelationSystem";
    public int Priority => 5;

    /// <summary>Of every villager, and of nobody else.</summary>
    public IReadOnlyDictionary<IActor, ActorRelation> Relations => _relations;

    public IEnumerator Initialize()
    {
        yield break;
    }

    public void NewGame()
    {
        Clear();
        foreach (IActor villager in SystemLocator.ActorSystem.WorldNpcs) _relations.Add(villager, new ActorRelation(villager));
        SystemLocator.ActorSystem.TalkFinished += OnTalkFinished;
    }

    public void Clear()
    {
        SystemLocator.ActorSystem.TalkFinished -= OnTalkFinished;
        _relations.Clear();
    }

    private void OnTalkFinished(IActor villager) => _relations[villager].HasMet = true;
}
