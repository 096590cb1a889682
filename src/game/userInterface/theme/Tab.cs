namespace userInterface;

/// <summary>
/// Opens one of several pages of a window. Belongs to <see cref="Tabs"/>, on the upper edge of a <see cref="Card"/>.
/// </summary>
public class Tab : Switch
{
    public Tab(UITheme theme, string text)
    {
        TextStyle style = theme.Style("text");
        var label = new Label(text, style with { Color = theme.Color("locked") });
        Look = theme.Look("tab-off");
        LookWhenOn = theme.Look("tab-on");
        Padding = theme.GetPadding("tab-on");
        Changed = isOn => label.Style = isOn ? style : style with { Color = theme.Color("locked") };
        Children = [label];
    }

    protected override void OnClick()
    {
        ButtonSound.Success.Play();
        base.OnClick();
    }
}
