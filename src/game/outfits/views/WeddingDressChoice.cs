using actor;
using core;
using userInterface;

namespace outfit;

/// <summary>On the morning of her wedding she stands before the mirror, and Ibu beside her. She tries on what she likes.</summary>
public sealed class WeddingDressChoice : Canvas
{
    private const string Label = "wedding", Mother = "Mama";

    // From one outfit to the next, and how far the rim of the chosen one stands out.
    private const float Step = 176, Rim = 12;

    private readonly IReadOnlyList<Outfit> _weddingDresses;
    private readonly PlayerAvatarView _avatarView = new() { Name = "bride", X = 692, Y = 98, Width = 347, Height = 840 };
    private readonly Image _chosen;
    private int _selectedIndex;

    public WeddingDressChoice(Kit kit)
    {
        _weddingDresses = kit.Stage.Content.All<Outfit>(Label);
        _chosen = new Image(kit.Piece("dress-chosen")) { X = 1224 - Rim };
        Order = CanvasOrders.Talk;
        var room = new ScreenPage
        {
            Anchor = Anchor.Bottom,
            Children =
            [
                new Image(kit.Stage.Content.Get<ActorData>(Mother).RenderData[Expression.Senang]) { X = -40, Y = 250 },
                new Image(kit.Piece("mirror")) { X = 620, Y = 60 },
                _avatarView,
                _chosen,
                .. _weddingDresses.Select((outfit, i) => new Dress(kit, outfit, () => Select(i)) { X = 1224, Y = TopOf(i) }),
                ChooseButton(kit),
            ],
        };
        var garland = new Image(kit.Piece("garland")) { Width = Length.Fill };
        Children = [kit.Shade(), garland, room];
        Select(0);
    }

    /// <summary>She wears it.</summary>
    public bool IsMade { get; private set; }

    private static float TopOf(int index) => 296 + index * Step;

    // Enter does not mean it: whoever still reads on has not looked yet, and she marries only once.
    private TextButton ChooseButton(Kit kit) => new(kit, WardrobeTexts.ThisOne, "heart-full", isMain: true)
    {
        Name = "ok",
        X = 1340,
        Y = 856,
        Width = 344,
        Height = 128,
        Clicked = Next,
    };

    private void Select(int index)
    {
        _selectedIndex = index;
        _chosen.Y = TopOf(index) - Rim;
        _avatarView.Draw(_weddingDresses[index], Expression.Normal);
    }

    /// <summary>She wears what she sees in the mirror: no cardigan over it, and no duck socks.</summary>
    private void Next()
    {
        Outfit outfit = _weddingDresses[_selectedIndex];
        SystemLocator.CostumeSystem.AddOutfit(outfit);
        SystemLocator.CostumeSystem.Loadout.ChangeInto(outfit.costumes);
        IsMade = true;
    }

    private sealed class Dress : UIButton
    {
        public Dress(Kit kit, Outfit outfit, Action clicked)
        {
            Name = outfit.name;
            Look = kit.Look("button-second");
            Width = 576;
            Height = 156;
            Align = Anchor.TopLeft;
            Clicked = clicked;
            Children =
            [
                new Card(kit) { X = 16, Y = 10, Width = 136, Height = 124 }, // white lies on white otherwise
                new Image(outfit.costumes[0].Icon()) { X = 26, Y = 14, Width = 116, Height = 116 },
                new Label(outfit.outfitName, kit.Text("name") with { Size = 40 }) { X = 172, Y = 46, Wraps = false },
            ];
        }
    }
}
