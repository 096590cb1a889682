using System.Numerics;
using actor;
using dialog;

namespace environment;

/// <summary>Somebody who is always in a place and has no life beyond it: see <see cref="PersistenceMob"/>.</summary>
public sealed class PlaceMob
{
    /// <summary>Whom of the <see cref="People"/> she looks like.</summary>
    public required string look { get; init; }
    public required Vector2 at { get; init; }

    /// <summary>What she has to say, if anything. It also gives her her name.</summary>
    public DialogData? talk { get; init; }
}
