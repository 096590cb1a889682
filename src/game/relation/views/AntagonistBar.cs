using actor;
using core;
using userInterface;

namespace relation;

/// <summary>Shows an antagonist's patience, in place of hearts: a kettle that is about to boil.</summary>
public sealed class AntagonistBar : Image
{
    private readonly Image _kettle;
    private readonly Gauge _patience;

    public AntagonistBar(UITheme theme) : base(theme.Picture("chip"))
    {
        _patience = new Gauge(theme, "time") { X = 84, Y = 16, Width = 264, AnimationSeconds = 0 };
        Width = 372;
        _kettle = new Image(theme.Icon("demand")) { X = 8, Y = 4, Width = 68, Height = 68 };
        Children = [_kettle, _patience];
    }

    /// <summary>Shows the patience of this person, or hides the bar if he isn't an antagonist.</summary>
    public void Set(IActor? actor)
    {
        IsVisible = actor?.Data is AntagonistData;
        if (!IsVisible) return;

        var relation = (AntagonistRelation)SystemLocator.RelationSystem.Records[actor!];
        _patience.Show(relation.Patience, AntagonistRelation.MaxPatience);
        if (relation.IsDemandNear) _kettle.Shake();
    }
}
