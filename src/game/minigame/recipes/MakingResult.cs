using userInterface;

namespace minigame;

/// <summary>Base class of the result screens for cooking and crafting.</summary>
public abstract class MakingResult : ScreenPage
{
    /// <summary>Starts the animation that reveals the result.</summary>
    public abstract void Reveal(TweenRunner tweens);
}
