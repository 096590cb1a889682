using actor;
using core;
using userInterface;

namespace item;

/// <summary>What lies beside her bag: a chest, or all that has not found room.</summary>
internal sealed class OtherWindow : ThingWindow
{
    private const int Columns = 5;

    // Of what has not found room there is more only while more lies there.
    private const int UsualPlaces = 10;

    private const float Spacing = 16;

    // Stars stand out over the edges of their places.
    private const float Rim = 16;

    private const float ListWidth = 740, ListHeight = 732;

    // He has carried more home than anybody.
    private const string Adviser = "mang-pepeng";

    private readonly ItemSlotView[] _views;

    /// <param name="kit">What it is made of.</param>
    /// <param name="things">What it shows.</param>
    /// <param name="newView">Makes a place of this name.</param>
    /// <param name="close">Closes the panel.</param>
    public OtherWindow(Kit kit, Inventory things, Func<string, ItemSlotView> newView, Action close)
        : this(kit, things, newView, things.Name, ListHeight) =>
        Add(new CloseButton(kit, close) { Name = "close", Sound = ButtonSound.CloseInventory });

    private OtherWindow(Kit kit, Inventory things, Func<string, ItemSlotView> newView, string title, float height)
        : base(kit, title, "chest", isIndigo: true)
    {
        _views = [.. things.Slots.Select((slot, i) =>
        {
            ItemSlotView view = newView($"chest{i + 1}");
            view.Set(slot);
            return view;
        })];
        var list = new ScrollArea
        {
            X = -Rim,
            Y = -Rim,
            Padding = Rim,
            Width = ListWidth,
            Height = height,
            Children = [new Grid { Columns = Columns, Spacing = Spacing, Children = _views }],
        };
        Children = [list, new Scroller(kit, list) { X = 732, Height = height - 2 * Rim }];
    }

    /// <summary>What lies in her bag's way. She can leave it for later, or throw all of it away.</summary>
    public static OtherWindow OfOverflow(
        Kit kit, Inventory things, Func<string, ItemSlotView> newView, Action throwAllAway, Action close)
    {
        var window = new OtherWindow(kit, things, newView, BagTexts.NotIn, height: 304);
        window.Add(new CloseButton(kit, close) { Name = "close", Sound = ButtonSound.CloseInventory });
        window.Add(new Image(GLOBAL.People.Icon(Adviser)) { X = 8, Y = 344, Width = 152, Height = 152 });
        window.Add(new Image(kit.Piece("bubble"))
        {
            X = 160,
            Y = 348,
            Width = 584,
            Padding = kit.Inside("bubble"),
            Children = [new Label(BagTexts.MakeRoom, kit.Text("small") with { LineHeight = 42 })],
        });
        window.Add(new TextButton(kit, BagTexts.ThrowAllAway, "trash")
        {
            Name = "throwAllAway",
            Anchor = Anchor.Top,
            Y = 564,
            Clicked = throwAllAway,
        });
        return window;
    }

    /// <summary>How many places it shows, whether or not something lies there.</summary>
    public int Places => _views.Length;

    /// <summary>Where a long list of what has not found room has become short, its end comes up, and the empty places go.</summary>
    public void Shorten()
    {
        if (_views.Length <= UsualPlaces) return;

        bool isShort = _views.Count(static view => view.Item is not null) <= UsualPlaces;
        foreach (ItemSlotView view in _views.AsSpan(UsualPlaces))
        {
            if (isShort && view.Item is not null) _views.First(static place => place.Item is null).Slot!.MoveFrom(view.Slot!);
            view.IsVisible = !isShort;
        }
    }

    public void Unset() => Array.ForEach(_views, static view => view.Unset());
}
