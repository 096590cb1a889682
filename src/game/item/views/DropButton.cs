using userInterface;

namespace item;

/// <summary>A button that uses the selected item, or one that is dropped on it. Hidden until an item is selected or dragged.</summary>
internal sealed class DropButton : LabeledDropArea
{
    private readonly TextButton _button;

    public DropButton(UITheme theme, string icon, Action<InventorySlot, int> dropAction) : base(dropAction)
    {
        _button = new TextButton(theme, "", icon)
        {
            Width = Length.Fill,
            Height = Length.Fill,
            Padding = new Edges(24, 0, 24, 12),
            LongStyle = theme.Style("button") with { Size = 34, LineHeight = 38 },
            // Only called by a key: the pointer drops the item on this element itself.
            Clicked = () => OnTouch(new Touch(TouchKind.Drop, default) { Dragged = Stage.Current.Input.Dragged }),
        };
        IsVisible = false;
        Children = [_button];
    }

    protected override void ShowText(string text, bool isAccepted)
    {
        _button.Text = text;
        _button.IsEnabled = isAccepted;
        IsVisible = true;
        this.PopUp();
    }
}
