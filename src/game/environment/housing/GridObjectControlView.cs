using System.Numerics;
using actor;
using userInterface;

namespace environment;

/// <summary>
/// Controls for the item that the player holds in the room editor: a frame around its target cells, and buttons to rotate, store,
/// cancel and place. They follow the item.
/// </summary>
public sealed class GridObjectControlView : Element
{
    private const float FrameMargin = 12;
    private const float ButtonSide = 104, Spacing = 16, Gap = 20;
    private const float PinDistance = 48;
    private const float RowWidth = 4 * ButtonSide + 3 * Spacing;

    private readonly Image _frame;
    private readonly Row _buttons;
    private readonly IconButton _rotate, _store, _remove, _confirm;
    private readonly GuidePin _pin;

    public GridObjectControlView(UITheme theme)
    {
        _frame = new Image(theme.Picture("frame")) { IsTouchable = false };
        _rotate = new IconButton(theme, "rotate") { Name = "rotate", Clicked = () => OnRotateClick?.Invoke() };
        _store = new IconButton(theme, "store") { Name = "store", Sound = ButtonSound.None, Clicked = () => OnReleaseClick?.Invoke() };
        _remove = new IconButton(theme, "remove") { Name = "remove", Sound = ButtonSound.None, Clicked = () => OnReleaseClick?.Invoke() };
        var cancel = new IconButton(theme, "no", "button-no")
        {
            Name = "cancel",
            Sound = ButtonSound.Close,
            Shortcut = Key.Escape,
            Clicked = () => OnCancelClick?.Invoke(),
        };
        _confirm = new IconButton(theme, "yes", "button-yes")
        {
            Name = "confirm",
            Sound = ButtonSound.None,
            Clicked = () => OnPlaceClick?.Invoke(),
        };
        _buttons = new Row { Spacing = Spacing, Children = [_rotate, _store, _remove, cancel, _confirm] };
        _pin = new GuidePin(theme) { IsVisible = false };
        Width = Height = Length.Fill;
        IsVisible = false;
        Children = [_frame, _buttons, _pin];
    }

    public event Action? OnPlaceClick;
    public event Action? OnRotateClick;
    public event Action? OnCancelClick;

    /// <summary>Raised when the player stores or removes the item.</summary>
    public event Action? OnReleaseClick;

    /// <summary>Updates the buttons and their position. Called every frame.</summary>
    /// <param name="held">The held item, or null.</param>
    /// <param name="step">Button that the tutorial asks for. All others are disabled, except cancel.</param>
    public void Follow(HeldFurniture? held, ControlTutorialStep step)
    {
        IsVisible = held is not null;
        if (held is null) return;

        bool isFree = step == ControlTutorialStep.Finished;
        _rotate.IsEnabled = held.Item.Data.CanRotate && (isFree || step == ControlTutorialStep.Rotate);
        _remove.IsVisible = held.Item is FloorItem or WallItem;
        _store.IsVisible = !_remove.IsVisible;
        _store.IsEnabled = _remove.IsEnabled = isFree && held.Item.World is not null; // otherwise it is not placed yet
        _confirm.IsEnabled = isFree || step == ControlTutorialStep.Confirm || !held.Result.valid; // a tap explains why
        Rect ground = held.Ground;
        // On the screen, y points down.
        Vector2 upperLeft = OnScreen(new Vector2(ground.X, ground.Bottom));
        Vector2 lowerRight = OnScreen(new Vector2(ground.Right, ground.Y));
        Vector2 pictureTop = OnScreen(new Vector2(ground.X, ground.Y + held.Height));
        PlaceFrame(new Rect(upperLeft, lowerRight - upperLeft).Inset(-FrameMargin));
        PlaceButtons((upperLeft.X + lowerRight.X) / 2, lowerRight.Y, pictureTop.Y);
        PointAt(step switch
        {
            ControlTutorialStep.Rotate => _rotate,
            ControlTutorialStep.Confirm when held.Result.valid => _confirm,
            _ => null,
        });
    }

    private void PointAt(IconButton? button)
    {
        _pin.IsVisible = button is not null;
        if (button is null) return;

        Rect bounds = button.BoundsIn(this);
        bool isRoomBelow = bounds.Bottom + 2 * PinDistance <= Size.Y;
        _pin.X = bounds.Center.X;
        _pin.Y = isRoomBelow ? bounds.Bottom + PinDistance : bounds.Y - PinDistance;
        _pin.Point(isRoomBelow ? Vector2.UnitY : -Vector2.UnitY, Canvas!.Stage.Now);
    }

    private Vector2 OnScreen(Vector2 point) => Canvas!.Stage.Canvases.WorldToCanvas(point);

    private void PlaceFrame(Rect bounds)
    {
        (_frame.X, _frame.Y) = (bounds.X, bounds.Y);
        (_frame.Width, _frame.Height) = (bounds.Width, bounds.Height);
    }

    /// <summary>Places the buttons below the item or, if there is no room, above its picture.</summary>
    private void PlaceButtons(float centerX, float bottom, float top)
    {
        Vector2 canvasSize = Canvas!.Stage.Canvases.Size; // own size is unknown before first layout
        bool isRoomBelow = bottom + Gap + ButtonSide <= canvasSize.Y;
        _buttons.X = Math.Clamp(centerX - RowWidth / 2, 0, MathF.Max(0, canvasSize.X - RowWidth));
        _buttons.Y = isRoomBelow ? bottom + Gap : MathF.Max(0, top - Gap - ButtonSide);
    }
}
