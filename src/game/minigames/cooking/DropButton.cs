using userInterface;

namespace minigame;

/// <summary>Drops something into the pan as soon as she presses it, not when she lets go: what slides there does not wait.</summary>
internal sealed class DropButton(Kit kit, string word, string key, Action drop)
    : RoundButton(kit, kit.Stage.Pictures.Get("minigames/cooking/ladle"), word, key, scale: 0.95f)
{
    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind == TouchKind.Press) drop();
        return base.OnTouch(touch);
    }

    protected override void OnShortcut()
    {
        drop();
        base.OnShortcut();
    }
}
