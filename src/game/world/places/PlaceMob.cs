using System.Numerics;
using actor;
using dialog;
using rules;

namespace environment;

/// <summary>Somebody who belongs to a place and has no life beyond it: see <see cref="PersistenceMob"/>.</summary>
public sealed class PlaceMob
{
    /// <summary>Whom of the <see cref="People"/> he looks like.</summary>
    public required string look { get; init; }
    public required Vector2 at { get; init; }

    /// <summary>What he has to say, if anything. It also gives him his name.</summary>
    public DialogData? talk { get; init; }

    /// <summary>What is heard when he begins to talk.</summary>
    public Sound? sound { get; init; }

    /// <inheritdoc cref="PlaceThing.when"/>
    public Rule[] when { get; init; } = [];
}
