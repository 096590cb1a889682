/*
 * Shows the controls for a held thing and passes her clicks on as events; the grid itself is not
 * changed here. Each frame Follow chooses which buttons show and work, turns the thing's ground
 * from world into window points, and lays out the frame and the row from them. With nothing held
 * it hides and skips the layout.
 */
using System.Numerics;
using userInterface;

namespace environment;

/// <summary>
/// What she can do with a thing that she holds: four buttons that follow it through the room, and a frame round the cells
/// that it would take.
/// </summary>
public sealed class GridObjectControlView : Element
{
    private const float Overhang = 12;
    private const float ButtonSide = 104, Spacing = 16, Gap = 20;
    /// <summary>
    /// Five buttons are made, but store and remove take turns, so four count: 4 * 104 + 3 * 16 =
    /// 464.
    /// </summary>
    private const float RowWidth = 4 * ButtonSide + 3 * Spacing;

    private readonly Image _frame;
    private readonly Row _buttons;
    private readonly IconButton _rotate, _store, _remove;

    public GridObjectControlView(Kit kit)
    {
        _frame = new Image(kit.Piece("frame")) { IsTouchable = false };
        // The event is looked up at the click, so listeners may join after construction.
        _rotate = new IconButton(kit, "rotate") { Name = "rotate", Clicked = () => OnRotateClick?.Invoke() };
        _store = new IconButton(kit, "store") { Name = "store", Sound = ButtonSound.None, Clicked = () => OnReleaseClick?.Invoke() };
        _remove = new IconButton(kit, "remove") { Name = "remove", Sound = ButtonSound.None, Clicked = () => OnReleaseClick?.Invoke() };
        var cancel = new IconButton(kit, "no", "button-no")
        {
            Name = "leaveIt",
            Sound = ButtonSound.Close,
            Shortcut = Key.Escape,
            Clicked = () => OnCancelClick?.Invoke(),
        };
        var place = new IconButton(kit, "yes", "button-yes")
        {
            Name = "putDown",
            Sound = ButtonSound.None,
            Clicked = () => OnPlaceClick?.Invoke(),
        };
        _buttons = new Row { Spacing = Spacing, Children = [_rotate, _store, _remove, cancel, place] };
        Width = Height = Length.Fill;
        IsVisible = false;
        Children = [_frame, _buttons];
    }

    public event Action? OnPlaceClick;
    public event Action? OnRotateClick;
    public event Action? OnCancelClick;

    /// <summary>She puts it away.</summary>
    public event Action? OnReleaseClick;

    /// <summary>Comes every frame; null when her hands are empty.</summary>
    public void Follow(HeldThing? held)
    {
        IsVisible = held is not null;
        if (held is null) return;

        _rotate.IsEnabled = held.Thing.Data.CanRotate;
        _store.IsVisible = held.Thing is PropertyItem;
        _remove.IsVisible = !_store.IsVisible;
        _store.IsEnabled = _remove.IsEnabled = held.Thing.World is not null; // else it is put away already
        Rect ground = held.Ground;
        // The world's y grows upwards and the window's downwards, so the ground's Bottom gives the
        // upper left corner here, and the size stays positive.
        Vector2 corner = OnScreen(new Vector2(ground.X, ground.Bottom)), end = OnScreen(new Vector2(ground.Right, ground.Y));
        Surround(new Rect(corner, end - corner).Inset(-Overhang));
        PlaceButtons((corner.X + end.X) / 2, end.Y, OnScreen(new Vector2(ground.X, ground.Y + held.Height)).Y);
    }

    /// <summary>
    /// Needs a Canvas, so a thing can only be followed once this element is on one.
    /// </summary>
    private Vector2 OnScreen(Vector2 point) => FromWindow(Canvas!.Stage.World.View.ToPixels(point));

    private void Surround(Rect place) => (_frame.X, _frame.Y, _frame.Width, _frame.Height) = (place.X, place.Y, place.Width, place.Height);

    /// <summary>Under it; where there is no room, over its picture.</summary>
    private void PlaceButtons(float middle, float foot, float top)
    {
        // With a height of 720, a foot at 596 still fits: 596 + 20 + 104 = 720.
        bool isRoomBelow = foot + Gap + ButtonSide <= Size.Y;
        // In a window narrower than the row the upper bound would fall below 0, and Clamp would
        // throw; Max keeps it at 0.
        _buttons.X = Math.Clamp(middle - RowWidth / 2, 0, MathF.Max(0, Size.X - RowWidth));
        _buttons.Y = isRoomBelow ? foot + Gap : MathF.Max(0, top - Gap - ButtonSide);
    }
}
