using actor;
using audio;
using core;
using environment;
using outfit;
using player;
using tovarine.util;
using userInterface;

namespace screens;

/// <summary>A training and its effects on the player character.</summary>
internal sealed class Training(ActivityType activity)
{
    public ActivitySetting.Entry Entry { get; } = GLOBAL.ActivitySetting[activity];
    public StatType Stat => Entry.coin.statType;

    /// <summary>Whether it needs a library card that the player doesn't have.</summary>
    public bool IsForMembers => activity == ActivityType.PerpusPengetahuan && !GLOBAL.LibraryMember;

    /// <summary>What the worn clothes add to the gain.</summary>
    public int Bonus => SystemLocator.CostumeSystem.GetBonus(Stat);

    /// <summary>The teacher, or null if he is away.</summary>
    public ActorData? Teacher => SystemLocator.ActorSystem.IsHere(Entry.teacher) ? Entry.teacher : null;

    private string Name => TrainingTexts.Training.GetText(Stat.GetStatLabel());

    /// <summary>Whether texts about the training may still be shown. False once the player character has left the place.</summary>
    private static Func<bool> StillHere => GLOBAL.CurrentScene.IsHere;

    public static bool IsTooTiredFor(ActEntry act) => GLOBAL.Player.Energy < Math.Abs(act.energyLost);

    /// <summary>Starts the training. False if another flow is running; then the player must not pay.</summary>
    public bool Begin(ActEntry act)
    {
        ActorData? teacher = Teacher;
        Func<bool> isStillHere = StillHere;
        return GLOBAL.App.ForwardTime(act.time, Name, () => ApplyGain(act), () =>
        {
            if (teacher is not null) SystemLocator.UISystem.Notify(Entry.says.after, teacher.RenderData.icon, isStillHere);
        });
    }

    /// <summary>Starts the training within a tutorial, without the teacher's words at the end.</summary>
    public void BeginInLesson(Action onTrained, Action onComplete) => GLOBAL.App.JustForwardTime(Entry.coin.time, Name, () =>
    {
        onTrained();
        ApplyGain(Entry.coin);
    }, onComplete);

    private void ApplyGain(ActEntry act)
    {
        GLOBAL.Player.Energy += act.energyLost;
        SystemLocator.StatSystem.AddStat(act.statType, act.gain + Bonus);
        Func<bool> isStillHere = StillHere;
        GLOBAL.Player.ShowFloatingText($"<sprite=9> {TextFormat.Signed(act.time)}", GLOBAL.SoundLibrary.statUp, isStillHere);
        GLOBAL.Player.ShowFloatingText($"<sprite=8> {TextFormat.Signed(act.energyLost)}", GLOBAL.SoundLibrary.statUp, isStillHere);
    }
}
