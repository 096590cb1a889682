namespace userInterface;

/// <summary>An on/off switch.</summary>
public class Toggle : Switch
{
    public Toggle(Kit kit)
    {
        Look = kit.Look("switch-off");
        OnLook = kit.Look("switch-on");
    }

    protected override void OnClick()
    {
        ButtonSound.Success.Play();
        base.OnClick();
    }
}
