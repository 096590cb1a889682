/*
 * Gives Switch its two looks and plays the success sound before the base class handles a click.
 */
namespace userInterface;

/// <summary>An on/off switch.</summary>
public class Toggle : Switch
{
    public Toggle(UITheme theme)
    {
        Look = theme.Look("switch-off");
        LookWhenOn = theme.Look("switch-on");
    }

    protected override void OnClick()
    {
        ButtonSound.Success.Play();
        base.OnClick();
    }
}
