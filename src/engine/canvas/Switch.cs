namespace engine;

/// <summary>A toggle button, which stays on or off. In <see cref="Tabs"/>, only one is on.</summary>
public class Switch : Button
{
    /// <summary>Pictures while the switch is on.</summary>
    public ButtonLook LookWhenOn { get; set => SetField(ref field, value); } = new();

    public bool IsOn
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changed?.Invoke(value);
        }
    }

    public Action<bool>? Changed { get; set; }

    private protected override ButtonLook CurrentLook => IsOn ? LookWhenOn : Look;

    protected override void OnClick()
    {
        if (Parent is Tabs tabs) tabs.Select(this);
        else IsOn = !IsOn;
        base.OnClick();
    }
}
