using actor;

namespace cutscene;

/// <summary>
/// Refers to an actor in a script: the player character, a villager, the favourite bachelor, an extra by his look in
/// <c>people.json</c>, or everybody except the player character.
/// </summary>
public readonly record struct Role(ActorSearcher? Person, string? Look)
{
    private const string Everybody = "everybody";

    public bool IsEverybody => Person is null && Look is null;
    public bool IsPlayer => Person is { data: PlayerData };

    /// <summary>
    /// Parses the name of an actor. Looks are in lower case without spaces, as in <c>eni</c> or <c>azril:libur</c>.
    /// </summary>
    public static Role Parse(string text, ContentNames names)
    {
        if (text == Everybody) return default;

        bool isLook = !text.Any(static letter => char.IsUpper(letter) || letter == ' ');
        return isLook ? new Role(null, text) : new Role(ActorSearcher.Parse(text, names), null);
    }

    public override string ToString() => IsEverybody ? Everybody : Look ?? Person?.data?.name ?? $"{Person?.type}";

    /// <summary>
    /// Adds the actor to the cutscene if he hasn't appeared yet. Returns null if the villager doesn't exist, and for everybody.
    /// </summary>
    public CutscenePawn? Enter(CutscenePlayback playback)
    {
        if (Look is not null) return playback.Pawns.SpawnNamed(Look, Look);
        return Person?.Get() is { } actor ? playback.Pawns.Spawn(actor) : null;
    }

    /// <summary>Returns the actors who have appeared in the cutscene, also hidden ones. The player character always has.</summary>
    public IReadOnlyList<CutscenePawn> FindPawns(CutscenePlayback playback)
    {
        if (IsEverybody) return [.. playback.Pawns.Others];
        if (IsPlayer) return Enter(playback) is { } player ? [player] : [];

        CutscenePawn? pawn = null;
        if (Look is not null) playback.Pawns.TryGet(Look, out pawn);
        else if (Person?.Get() is { } actor) playback.Pawns.TryGetByActor(actor, out pawn);
        return pawn is null ? [] : [pawn];
    }
}
