using System.Diagnostics.CodeAnalysis;
using actor;
using core;
using environment;

namespace cutscene;

/// <summary>
/// The actors and props of a cutscene. Afterwards all actors are released, but some villagers may keep their positions.
/// </summary>
public sealed class CutscenePawnRegistry
{
    private readonly OrderedDictionary<string, CutscenePawn> _pawns = [];

    /// <summary>Props of the cutscene.</summary>
    public StagePropRegistry Props { get; } = new();

    public IEnumerable<CutscenePawn> All => _pawns.Values;

    /// <summary>All actors except the player character, in order of appearance.</summary>
    public IEnumerable<CutscenePawn> Others => _pawns.Values.Where(static pawn => !pawn.IsPlayer);

    /// <summary>Adds a villager or the player character, or returns the existing actor.</summary>
    public CutscenePawn Spawn(IActor actor)
    {
        if (TryGetByActor(actor, out CutscenePawn? pawn)) return pawn;

        CutscenePawn newPawn = actor == GLOBAL.Player
            ? new CutscenePawn(GLOBAL.Player)
            : new CutscenePawn(actor, SystemLocator.ActorSystem.Borrow(actor));
        return Add(GetKey(actor), newPawn);
    }

    /// <summary>Adds an extra with a look from <c>people.json</c>, or returns the existing actor.</summary>
    public CutscenePawn SpawnNamed(string nameKey, string look) =>
        TryGet(nameKey, out CutscenePawn? pawn) ? pawn : Add(nameKey, new CutscenePawn(look, SystemLocator.ActorSystem.Borrow(look)));

    public bool TryGet(string nameKey, [NotNullWhen(true)] out CutscenePawn? pawn) => _pawns.TryGetValue(nameKey, out pawn);
    public bool TryGetByActor(IActor actor, [NotNullWhen(true)] out CutscenePawn? pawn) => TryGet(GetKey(actor), out pawn);

    /// <summary>Hides all actors except the player character. They can enter again, unchanged.</summary>
    public void HideAll()
    {
        foreach (CutscenePawn pawn in Others) pawn.Hide();
    }

    /// <summary>Hides all actors except the player character, and removes all props. Called before the place changes.</summary>
    public void ClearStage()
    {
        HideAll();
        Props.Clear();
    }

    /// <summary>Releases all actors and removes all props, after the cutscene.</summary>
    public void Clear()
    {
        Props.Clear();
        // The player character comes last, since she moves away from villagers who stay.
        foreach (CutscenePawn pawn in _pawns.Values.OrderBy(static pawn => pawn.IsPlayer))
        {
            bool keepsPosition = pawn is { AfterFinish: AfterFinishMode.KeepUntilRefreshScene, HasBody: true };
            if (keepsPosition && pawn.Actor is { } actor) KeepPosition(pawn, actor);
            pawn.Dispose();
        }
        _pawns.Clear();
    }

    private CutscenePawn Add(string key, CutscenePawn pawn)
    {
        _pawns.Add(key, pawn);
        return pawn;
    }

    /// <summary>Leaves a villager where he is. His own body appears there as soon as villagers are visible again.</summary>
    private static void KeepPosition(CutscenePawn pawn, IActor actor)
    {
        actor.SetLocation(pawn.Locomotion.Position, pawn.Locomotion.FaceDirection, GLOBAL.CurrentScene);
        SystemLocator.ActorSystem.PauseSchedule(actor, pawn.Posture);
    }

    private static string GetKey(IActor actor) => $"{actor.Data.id}";
}
