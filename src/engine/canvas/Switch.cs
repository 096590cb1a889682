namespace engine;

/// <summary>A button that stays on or off. Inside of <see cref="Tabs"/> just one is on.</summary>
public class Switch : Button
{
    /// <summary>How it looks while it is on.</summary>
    public ButtonLook OnLook { get; set => Change(ref field, value); } = new();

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

    private protected override ButtonLook LookNow => IsOn ? OnLook : Look;

    protected override void OnClick()
    {
        if (Parent is Tabs tabs) tabs.Open(this);
        else IsOn = !IsOn;
        base.OnClick();
    }
}
