using System.Numerics;
using actor;
using dialog;
using rules;

namespace environment;

/// <summary>A person without a schedule, who belongs to one place: see <see cref="PersistenceMob"/>.</summary>
public sealed class PlaceMob
{
    /// <summary>Name of the person's appearance in <see cref="PersonPictures"/>.</summary>
    public required string look { get; init; }

    /// <summary>Position in drawing units.</summary>
    public required Vector2 at { get; init; }

    /// <summary>The person's dialogue, or null. It also defines the name.</summary>
    public DialogData? talk { get; init; }

    /// <summary>Played when the person starts to talk.</summary>
    public Sound? sound { get; init; }

    /// <inheritdoc cref="PlaceObject.when"/>
    public Rule[] when { get; init; } = [];
}
