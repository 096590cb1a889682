using actor;
using core;
using userInterface;

namespace outfit;

/// <summary>Lets the player choose a wedding dress, on the morning of the wedding. The mirror shows the selected one.</summary>
public sealed class WeddingDressChoice : Canvas
{
    private const string OutfitLabel = "wedding", Mother = "Mama";

    // Left edge of the list of outfits, distance between two rows, and margin of the frame around the selected one.
    private const float ListX = 1224, RowStep = 176, FrameMargin = 12;

    private readonly IReadOnlyList<Outfit> _weddingDresses;
    private readonly PlayerAvatarView _avatarView = new() { Name = "bride", X = 692, Y = 98, Width = 347, Height = 840 };
    private readonly Image _selectionFrame;
    private int _selectedIndex;

    public WeddingDressChoice(UITheme theme)
    {
        _weddingDresses = theme.Stage.Content.All<Outfit>(OutfitLabel);
        _selectionFrame = new Image(theme.Picture("dress-chosen")) { X = ListX - FrameMargin };
        Order = CanvasOrders.Dialog;
        var page = new ScreenPage
        {
            Anchor = Anchor.Bottom,
            Children =
            [
                new Image(theme.Stage.Content.Get<ActorData>(Mother).RenderData[Expression.Senang]) { X = -40, Y = 250 },
                new Image(theme.Picture("mirror")) { X = 620, Y = 60 },
                _avatarView,
                _selectionFrame,
                .. _weddingDresses.Select((outfit, i) => new DressButton(theme, outfit, () => Select(i)) { X = ListX, Y = GetTop(i) }),
                NewConfirmButton(theme),
            ],
        };
        var garland = new Image(theme.Picture("garland")) { Width = Length.Fill };
        Children = [theme.CreateBackdrop(), garland, page];
        Select(0);
    }

    /// <summary>Whether the player has confirmed the choice.</summary>
    public bool IsConfirmed { get; private set; }

    private static float GetTop(int index) => 296 + index * RowStep;

    // Has no shortcut: Enter, pressed to advance the text before, would confirm the choice by accident.
    private TextButton NewConfirmButton(UITheme theme) => new(theme, WardrobeTexts.ConfirmWeddingDress, "heart-full", isMain: true)
    {
        Name = "ok",
        X = 1340,
        Y = 856,
        Width = 344,
        Height = 128,
        Clicked = ConfirmSelection,
    };

    private void Select(int index)
    {
        _selectedIndex = index;
        _selectionFrame.Y = GetTop(index) - FrameMargin;
        _avatarView.Draw(_weddingDresses[index], Expression.Normal);
    }

    /// <summary>Puts on the selected outfit, and takes off all other clothes, such as a jacket. The hairstyle stays.</summary>
    private void ConfirmSelection()
    {
        Outfit outfit = _weddingDresses[_selectedIndex];
        SystemLocator.CostumeSystem.AddOutfit(outfit);
        SystemLocator.CostumeSystem.Loadout.ChangeInto(outfit.costumes);
        IsConfirmed = true;
    }

    private sealed class DressButton : UIButton
    {
        public DressButton(UITheme theme, Outfit outfit, Action clicked)
        {
            Name = outfit.name;
            Look = theme.Look("button-second");
            Width = 576;
            Height = 156;
            Align = Anchor.TopLeft;
            Clicked = clicked;
            Children =
            [
                new Card(theme) { X = 16, Y = 10, Width = 136, Height = 124 }, // makes a white dress visible
                new Image(outfit.costumes[0].Icon()) { X = 26, Y = 14, Width = 116, Height = 116 },
                new Label(outfit.outfitName, theme.Style("name") with { Size = 40 }) { X = 172, Y = 46, Wraps = false },
            ];
        }
    }
}
