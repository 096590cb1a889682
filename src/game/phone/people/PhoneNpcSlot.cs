using actor;
using core;
using relation;
using userInterface;

namespace phone;

/// <summary>An entry in the list of villagers: portrait, name and affection.</summary>
internal sealed class PhoneNpcSlot : UIButton
{
    private const float HeadSide = 124;

    private readonly Image _head = new() { Width = HeadSide, Height = HeadSide, Anchor = Anchor.Top };
    private readonly Image _isNew;
    private readonly Label _name;
    private readonly HeartView _hearts;
    private readonly Image _kettle;
    private IActor? _villager;

    public PhoneNpcSlot(UITheme theme, Action<IActor> open)
    {
        _isNew = new Image(theme.Picture("badge-dot")) { Anchor = Anchor.Top, X = 50, Y = -4 };
        _name = new Label("", theme.Text("answer") with { Size = 28 }) { Anchor = Anchor.Top, Y = 130, Wraps = false };
        _hearts = new HeartView(theme) { Source = null, Anchor = Anchor.Top, Y = 144, Scale = new(0.5f) };
        _kettle = new Image(theme.Icon("demand")) { Anchor = Anchor.Top, Y = 166, Width = 40, Height = 40 };
        Clicked = () => open(_villager!);
        Children = [_head, _isNew, _name, _hearts, _kettle];
    }

    public void Set(IActor villager)
    {
        _villager = villager;
        Name = villager.Data.name;
        _head.Source = villager.Data.RenderData.icon;
        _isNew.IsVisible = SystemLocator.NotificationState.NewActors.Contains(villager);
        _name.Text = villager.Name;
        _hearts.Set(villager);
        _kettle.IsVisible = villager.Data is AntagonistData;
    }
}
