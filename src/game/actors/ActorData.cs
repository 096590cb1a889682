using core;
using dialog;
using environment;
using localization;

namespace actor;

/// <summary>Somebody of the village as authors wrote him down. It never changes in play.</summary>
public abstract class ActorData
{
    /// <summary>What the content and older saves call him.</summary>
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>What <see cref="People"/> call him: his figure and his faces come from there.</summary>
    public required string look { get; init; }

    /// <summary>What the phone says about him.</summary>
    public required Wording bio { get; init; }

    /// <summary>What he has to say, if anything.</summary>
    public DialogData? dialogData { get; init; }

    /// <summary>Whether he never speaks up: all that he says is written in small letters that lean over.</summary>
    public bool whispers { get; init; }

    /// <summary>How fond he is of the player before they have met: see <see cref="relation.ActorRelation"/>.</summary>
    public int startingRelation { get; init; }

    /// <summary>What the player reads.</summary>
    public abstract string Name { get; }

    /// <summary>How his story changes him: the first of these that holds.</summary>
    public ChangedLook[] changes { get; init; } = [];

    /// <summary>How he looks now, where the player is: some dress for one place only.</summary>
    public ActorRenderData RenderData => Array.Find(changes, static change => change.IsNow) is { } change
        ? new(GLOBAL.People, LookTable.Call(look, change.look))
        : new(GLOBAL.People, GLOBAL.People.LookIn(GLOBAL.CurrentScene.name, look), lookElsewhere: look);

    public override string ToString() => name;
}
