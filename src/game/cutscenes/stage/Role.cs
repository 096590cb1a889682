using actor;

namespace cutscene;

/// <summary>
/// Whom a step speaks of: the player, a villager, whoever is closest to her heart, a passer-by who is only a look of
/// <c>people.json</c>, or everybody else on stage.
/// </summary>
public readonly record struct Role(ActorSearcher? Person, string? Look)
{
    private const string All = "everybody";

    public bool IsEverybody => Person is null && Look is null;
    public bool IsPlayer => Person is { data: PlayerData };

    /// <summary>Looks are written small and in one word, as <c>eni</c> or <c>azril:libur</c>.</summary>
    public static Role Parse(string text, ContentNames names)
    {
        if (text == All) return default;

        bool isLook = !text.Any(static letter => char.IsUpper(letter) || letter == ' ');
        return isLook ? new Role(null, text) : new Role(ActorSearcher.Parse(text, names), null);
    }

    /// <summary>Lets him come on stage if he is not there yet. Null when there is nobody like that.</summary>
    public CutscenePawn? Enter(Performance scene)
    {
        if (Look is not null) return scene.Pawns.SpawnNamed(Look, Look);
        return Person?.Get() is { } actor ? scene.Pawns.Spawn(actor) : null;
    }

    /// <summary>Who of them is on stage. The player always is.</summary>
    public IReadOnlyList<CutscenePawn> OnStage(Performance scene)
    {
        if (IsEverybody) return [.. scene.Pawns.Others];
        if (IsPlayer) return Enter(scene) is { } she ? [she] : [];

        CutscenePawn? pawn = null;
        if (Look is not null) scene.Pawns.TryGet(Look, out pawn);
        else if (Person?.Get() is { } actor) scene.Pawns.TryGetByActor(actor, out pawn);
        return pawn is null ? [] : [pawn];
    }
}
