using System.Diagnostics.CodeAnalysis;
using actor;
using core;
using environment;

namespace cutscene;

/// <summary>
/// Who is on stage while a scene plays, by name, and what lies about there. Nobody stays after it but those whom it has
/// asked to.
/// </summary>
public sealed class CutscenePawnRegistry
{
    private readonly OrderedDictionary<string, CutscenePawn> _pawns = [];

    /// <summary>What somebody holds, gives or leaves somewhere.</summary>
    public StageThings Things { get; } = new();

    public IEnumerable<CutscenePawn> All => _pawns.Values;

    /// <summary>All but the player, in the order in which they have come.</summary>
    public IEnumerable<CutscenePawn> Others => _pawns.Values.Where(static pawn => !pawn.IsPlayer);

    /// <summary>Lets a villager come on stage, or the player herself. Who is there already stays as he is.</summary>
    public CutscenePawn Spawn(IActor actor)
    {
        if (TryGetByActor(actor, out CutscenePawn? pawn)) return pawn;

        bool isPlayer = actor == GLOBAL.Player;
        return Add(KeyOf(actor), isPlayer ? new CutscenePawn(GLOBAL.Player) : new(actor, SystemLocator.ActorSystem.Borrow(actor)));
    }

    /// <summary>The same for somebody who is only a look of <c>people.json</c>: a passer-by, or a goose.</summary>
    public CutscenePawn SpawnNamed(string nameKey, string look) =>
        TryGet(nameKey, out CutscenePawn? pawn) ? pawn : Add(nameKey, new(look, SystemLocator.ActorSystem.Borrow(look)));

    public bool TryGet(string nameKey, [NotNullWhen(true)] out CutscenePawn? pawn) => _pawns.TryGetValue(nameKey, out pawn);
    public bool TryGetByActor(IActor actor, [NotNullWhen(true)] out CutscenePawn? pawn) => TryGet(KeyOf(actor), out pawn);

    /// <summary>The stage is empty but for the player. Who comes again is the same as before.</summary>
    public void HideAll()
    {
        foreach (CutscenePawn pawn in Others) pawn.Hide();
    }

    /// <summary>The same with all that lies about: the place is about to change.</summary>
    public void Empty()
    {
        HideAll();
        Things.Clear();
    }

    /// <summary>All go home, and nothing is left lying about.</summary>
    public void Clear()
    {
        Things.Clear();
        foreach (CutscenePawn pawn in Others.Concat(_pawns.Values.Where(static pawn => pawn.IsPlayer))) // she makes room for the others
        {
            bool stays = pawn is { AfterFinish: AfterFinishMode.KeepUntilRefreshScene, HasBody: true };
            if (stays && pawn.Actor is { } actor) LeaveStanding(pawn, actor);
            pawn.Dispose();
        }
        _pawns.Clear();
    }

    private CutscenePawn Add(string key, CutscenePawn pawn)
    {
        _pawns.Add(key, pawn);
        return pawn;
    }

    /// <summary>His own body comes as soon as villagers are seen again.</summary>
    private static void LeaveStanding(CutscenePawn pawn, IActor actor)
    {
        actor.SetLocation(pawn.Locomotion.Position, pawn.Locomotion.FaceDirection, GLOBAL.CurrentScene);
        SystemLocator.ActorSystem.PauseSchedule(actor, pawn.Posture);
    }

    private static string KeyOf(IActor actor) => $"{actor.Data.id}";
}
