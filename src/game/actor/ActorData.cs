using core;
using dialog;
using environment;
using localization;

namespace actor;

/// <summary>Authored data of a character: the player character or a villager. Immutable.</summary>
public abstract class ActorData
{
    /// <summary>Name used by other content and by older saves.</summary>
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>Key in <see cref="PersonPictures"/>, which draws the character.</summary>
    public required string look { get; init; }

    /// <summary>Description shown on the phone.</summary>
    public required BilingualText bio { get; init; }

    /// <summary>The character's dialogues, or null if there are none.</summary>
    public DialogData? dialogData { get; init; }

    /// <summary>Whether the character speaks softly. His lines are shown in small italics unless he shouts.</summary>
    public bool whispers { get; init; }

    /// <summary>Relation to the player when a game begins: see <see cref="relation.ActorRelation"/>.</summary>
    public int startingRelation { get; init; }

    /// <summary>Display name.</summary>
    public abstract string Name { get; }

    /// <summary>Temporary looks, caused by the story. The first one whose conditions hold is shown.</summary>
    public ChangedLook[] changes { get; init; } = [];

    /// <summary>Current look. Unless a temporary one applies, it can depend on the place where the player is.</summary>
    public ActorRenderData RenderData => Array.Find(changes, static change => change.IsActive) is { } change
        ? new(GLOBAL.PersonPictures, LookTable.KeyOf(look, change.look))
        : new(GLOBAL.PersonPictures, GLOBAL.PersonPictures.LookKeyIn(GLOBAL.CurrentScene.ShortName, look), defaultLook: look);

    public override string ToString() => name;
}
