/*
 * Forms one cell of the villager grid that PhoneUINpc builds with a VirtualList. A slot is created
 * without a villager, and Set fills in everything that depends on one, so a slot can show one
 * villager after another. A click passes the villager of the latest Set to the callback.
 */
using actor;
using core;
using relation;
using userInterface;

namespace phone;

/// <summary>An entry in the list of villagers: portrait, name and affection.</summary>
internal sealed class PhoneNpcSlot : UIButton
{
    private const float HeadSize = 124;

    private readonly Image _head = new() { Width = HeadSize, Height = HeadSize, Anchor = Anchor.Top };
    private readonly Image _newBadge;
    private readonly Label _name;
    private readonly HeartView _hearts;
    private readonly Image _antagonistIcon;
    private IActor? _villager;

    public PhoneNpcSlot(UITheme theme, Action<IActor> open)
    {
        _newBadge = new Image(theme.Picture("badge-dot")) { Anchor = Anchor.Top, X = 50, Y = -4 };
        _name = new Label("", theme.Style("answer") with { Size = 28 }) { Anchor = Anchor.Top, Y = 130, Wraps = false };
        _hearts = new HeartView(theme) { Source = null, Anchor = Anchor.Top, Y = 144, Scale = new(0.5f) };
        _antagonistIcon = new Image(theme.Icon("demand")) { Anchor = Anchor.Top, Y = 166, Width = 40, Height = 40 };
        // Reads the field at the time of the click, not when the slot is built, so it follows
        // later calls of Set. Set must have run before the first click.
        Clicked = () => open(_villager!);
        Children = [_head, _newBadge, _name, _hearts, _antagonistIcon];
    }

    public void Set(IActor villager)
    {
        _villager = villager;
        Name = villager.Data.name;
        _head.Source = villager.Data.RenderData.icon;
        _newBadge.IsVisible = SystemLocator.NotificationState.NewActors.Contains(villager);
        _name.Text = villager.Name;
        _hearts.Set(villager);
        _antagonistIcon.IsVisible = villager.Data is AntagonistData;
    }
}
