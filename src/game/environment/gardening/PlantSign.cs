using System.Numerics;
using userInterface;

namespace environment;

/// <summary>Sign above a plant. Shows the tool that it needs, or a card with the crop and its growth. Fades in and out.</summary>
internal sealed class PlantSign : WorldCanvas
{
    private const float FadeSeconds = 0.2f;
    private const float BobSeconds = 1.6f;
    private const float BobHeight = 6;

    private const float NeedScale = 0.6f, CardScale = 0.8f;

    // Width of the bar on the card for a new and for a ripe plant, in the card's units.
    private const float MinBarWidth = 24, MaxBarWidth = 120;

    private readonly UITheme _theme;
    private readonly Image _need = new() { Anchor = Anchor.Bottom, Pivot = Anchor.Bottom, IsTouchable = false, Opacity = 0 };
    private readonly Image _card;
    private readonly Image _bar;

    public PlantSign(UITheme theme, PlantData plant)
    {
        _theme = theme;
        _bar = new Image(theme.Picture("plant-bar")) { X = 78, Y = 30, Height = 20 };
        _card = new Image(theme.Picture("plant-card"))
        {
            Anchor = Anchor.Bottom,
            Pivot = Anchor.Bottom,
            IsTouchable = false,
            Opacity = 0,
            Children = [new Image(plant.mainOutput.icon) { X = 12, Y = 10, Width = 56, Height = 56 }, _bar],
        };
        Children = [_need, _card];
    }

    /// <summary>Name of the picture for the tool that the plant needs, or null to hide it.</summary>
    public string? Need
    {
        private get;
        set
        {
            if (value is not null && value != field) _need.Source = _theme.Picture(value);
            field = value;
        }
    }

    /// <summary>
    /// Growth from 0 to 1, shown on the card. Null hides the card. While it is shown, <see cref="Need"/> is hidden.
    /// </summary>
    public float? Growth
    {
        private get;
        set
        {
            if (value is { } growth && value != field) ShowGrowth(growth);
            field = value;
        }
    }

    /// <summary>Whether there is anything to show.</summary>
    public bool HasContent => Need is not null || Growth is not null;

    protected override void OnUpdate()
    {
        Fade(_need, NeedScale, isVisible: Need is not null && Growth is null);
        Fade(_card, CardScale, isVisible: Growth is not null);
        float bobProgress = (float)(Stage.Now % BobSeconds / BobSeconds);
        _need.Shift = new Vector2(0, BobHeight * MathF.Sin(bobProgress * MathF.Tau));
        // Saves updates while the sign is invisible. PlantBehaviour activates it again when there is something to show.
        Object.IsActive = HasContent || _need.Opacity > 0 || _card.Opacity > 0;
    }

    private void ShowGrowth(float growth)
    {
        _bar.Source = _theme.Picture(growth >= 1 ? "plant-bar-ripe" : "plant-bar");
        _bar.Width = MinBarWidth + (MaxBarWidth - MinBarWidth) * growth;
    }

    private static void Fade(Image image, float scale, bool isVisible)
    {
        image.FadeTo(isVisible ? 1 : 0, FadeSeconds);
        image.Scale = new Vector2(scale * image.Opacity);
    }
}
