using System.Diagnostics.CodeAnalysis;
using actor;
using core;

namespace cutscene;

/// <summary>Who is on stage while a scene plays, by name. Nobody stays there after it.</summary>
public sealed class CutscenePawnRegistry
{
    private readonly OrderedDictionary<string, CutscenePawn> _pawns = [];

    /// <summary>Lets a villager, or a double of the player, come on stage. Who is there already stays as he is.</summary>
    public CutscenePawn Spawn(IActor actor) =>
        TryGetByActor(actor, out CutscenePawn? pawn) ? pawn : Add(KeyOf(actor), new(actor, SystemLocator.ActorSystem.Borrow(actor)));

    /// <summary>The same for somebody who is only a look of <c>people.json</c>: a passer-by, or a goose.</summary>
    public CutscenePawn SpawnNamed(string nameKey, string look) =>
        TryGet(nameKey, out CutscenePawn? pawn) ? pawn : Add(nameKey, new(actor: null, SystemLocator.ActorSystem.Borrow(look)));

    public bool TryGet(string nameKey, [NotNullWhen(true)] out CutscenePawn? pawn) => _pawns.TryGetValue(nameKey, out pawn);
    public bool TryGetByActor(IActor actor, [NotNullWhen(true)] out CutscenePawn? pawn) => TryGet(KeyOf(actor), out pawn);

    public void HideAll()
    {
        foreach (CutscenePawn pawn in _pawns.Values) pawn.Hide();
    }

    /// <summary>All go home.</summary>
    public void Clear()
    {
        foreach (CutscenePawn pawn in _pawns.Values) pawn.Dispose();
        _pawns.Clear();
    }

    private CutscenePawn Add(string key, CutscenePawn pawn)
    {
        _pawns.Add(key, pawn);
        return pawn;
    }

    private static string KeyOf(IActor actor) => $"{actor.Data.id}";
}
