using System.Collections;
using actor;
using audio;
using core;
using tovarine.util;

namespace player;

/// <summary>
/// Tells her over her head, a few seconds later, what a skill has gained, and is gone. A mini-game needs only
/// <see cref="Teach"/>.
/// </summary>
public sealed class StatUpNotif : Component
{
    // She looks round first, and reads one after the other.
    private const int GainDelay = 3;
    private const int LevelUpDelay = 6;

    private const float LeaveSeconds = 0.5f;

    /// <summary>A mini-game has taught her this. She reads it when she is back in the village.</summary>
    public static void Teach(SkillType skill, int amount)
    {
        SkillSystem skills = SystemLocator.SkillSystem;
        int before = skills.GetLevel(skill).level;
        skills.AddExp(skill, amount);
        RoutineRunner.Run(TellWhenBack(skill, amount, skills.GetLevel(skill).level > before), "What a mini-game has taught");
    }

    /// <param name="delay">In seconds.</param>
    /// <param name="amount">What was added.</param>
    /// <param name="skill">What she is better at now.</param>
    public void SetNotif(int delay, int amount, SkillType skill) =>
        Run(Show(delay, skill.GetNews(TextFormat.Signed(amount)), GLOBAL.SoundLibrary.statUp));

    /// <inheritdoc cref="SetNotif"/>
    public void SetNotifLevelUp(int delay, SkillType skill) =>
        Run(Show(delay, skill.GetNews("UP!"), GLOBAL.SoundLibrary.levelUp));

    private static IEnumerator TellWhenBack(SkillType skill, int amount, bool isLevelUp)
    {
        yield return Wait.Until(static () => !GLOBAL.App.IsInFlow);
        New().SetNotif(GainDelay, amount, skill);
        if (isLevelUp) New().SetNotifLevelUp(LevelUpDelay, skill);
    }

    private static StatUpNotif New() => Stage.Current.Persistent.Add(nameof(StatUpNotif)).Add(new StatUpNotif());

    private IEnumerator Show(int delay, string text, Sound sound)
    {
        yield return Wait.Seconds(delay);
        yield return Wait.Until(static () => !GLOBAL.App.IsInFlow); // a scene may have begun
        if (!GLOBAL.InMainMenu) GLOBAL.Player.ShowFloatingText(text, sound); // she may have left the game meanwhile
        Stage.Log.Message($"{nameof(StatUpNotif)}: {text}");
        yield return Wait.Seconds(LeaveSeconds);
        Object.Destroy();
    }
}
