using System.Collections;
using actor;
using audio;
using core;
using tovarine.util;

namespace player;

/// <summary>
/// Shows the gain or the new level of a skill above the player character after a delay, and then destroys itself. Mini-games only
/// have to call <see cref="AddExpAndNotify"/>.
/// </summary>
public sealed class StatUpNotif : Component
{
    // The player can look around first, and then reads one text after the other.
    private const int SecondsBeforeGain = 3, SecondsBeforeLevelUp = 6;

    // How long this object exists after its text has appeared. The text stays longer, because it belongs to the player character.
    private const float SecondsBeforeDestroy = 0.5f;

    /// <summary>Adds experience from a mini-game, and shows it when the player is back in the village.</summary>
    public static void AddExpAndNotify(SkillType skill, int amount)
    {
        SkillSystem skills = SystemLocator.SkillSystem;
        int before = skills.GetLevel(skill).level;
        skills.AddExp(skill, amount);
        RoutineRunner.Run(NotifyWhenBack(skill, amount, skills.GetLevel(skill).level > before), "Show experience from mini-game");
    }

    /// <summary>Shows the gain after a delay.</summary>
    /// <param name="delay">In seconds.</param>
    /// <param name="amount">Experience added.</param>
    /// <param name="skill">The skill that has gained the experience.</param>
    public void SetNotif(int delay, int amount, SkillType skill) =>
        Run(Show(delay, skill.GetGainText(TextFormat.Signed(amount)), GLOBAL.SoundLibrary.statUp));

    /// <summary>Shows the new level after a delay, in seconds.</summary>
    public void SetNotifLevelUp(int delay, SkillType skill) =>
        Run(Show(delay, skill.GetGainText("UP!"), GLOBAL.SoundLibrary.levelUp));

    private static IEnumerator NotifyWhenBack(SkillType skill, int amount, bool isLevelUp)
    {
        yield return Wait.Until(static () => !GLOBAL.App.IsInFlow);
        New().SetNotif(SecondsBeforeGain, amount, skill);
        if (isLevelUp) New().SetNotifLevelUp(SecondsBeforeLevelUp, skill);
    }

    private static StatUpNotif New() => Stage.Current.Persistent.Add(nameof(StatUpNotif)).Add(new StatUpNotif());

    private IEnumerator Show(int delay, string text, Sound sound)
    {
        yield return Wait.Seconds(delay);
        yield return Wait.Until(static () => !GLOBAL.App.IsInFlow); // a cutscene may have begun
        if (!GLOBAL.InMainMenu) GLOBAL.Player.ShowFloatingText(text, sound); // the player may have quit the game
        Stage.Log.Message($"{nameof(StatUpNotif)}: {text}");
        yield return Wait.Seconds(SecondsBeforeDestroy);
        Object.Destroy();
    }
}
