using userInterface;

namespace minigame;

/// <summary>Button that drops an ingredient. It reacts to the press instead of the release, because the timing matters.</summary>
internal sealed class DropButton(UITheme theme, string label, string key, Action onDrop)
    : RoundButton(theme, theme.Stage.Pictures.Get("minigames/cooking/ladle"), label, key, scale: 0.95f)
{
    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind == TouchKind.Press) onDrop();
        return base.OnTouch(touch);
    }

    protected override void OnShortcut()
    {
        onDrop();
        base.OnShortcut();
    }
}
