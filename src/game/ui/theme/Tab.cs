namespace userInterface;

/// <summary>
/// Opens one of several pages of a panel. Belongs to <see cref="Tabs"/>, on the upper edge of a <see cref="Card"/>.
/// </summary>
public class Tab : Switch
{
    public Tab(Kit kit, string text)
    {
        TextStyle style = kit.Text("text");
        var label = new Label(text, style with { Color = kit.Color("locked") });
        Look = kit.Look("tab-off");
        OnLook = kit.Look("tab-on");
        Padding = kit.Inside("tab-on");
        Changed = isOn => label.Style = isOn ? style : style with { Color = kit.Color("locked") };
        Children = [label];
    }

    protected override void OnClick()
    {
        ButtonSound.Success.Play();
        base.OnClick();
    }
}
