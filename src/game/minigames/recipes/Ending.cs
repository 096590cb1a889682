using userInterface;

namespace minigame;

/// <summary>What has become of the thing that she makes. She sees it when its cover has come off.</summary>
public abstract class Ending : ScreenPage
{
    public abstract void Uncover(TweenRunner tweens);
}
