using actor;
using audio;
using core;
using environment;
using outfit;
using player;
using tovarine.util;
using userInterface;

namespace screens;

/// <summary>One of the trainings, and what a run of it does to her.</summary>
internal sealed class Training(ActivityType activity)
{
    public ActivitySetting.Entry Entry { get; } = GLOBAL.ActivitySetting[activity];
    public StatType Stat => Entry.coin.statType;

    /// <summary>She needs a card, and has none.</summary>
    public bool IsForMembers => activity == ActivityType.PerpusPengetahuan && !GLOBAL.LibraryMember;

    /// <summary>What the clothes that she wears add to every run.</summary>
    public int Bonus => SystemLocator.CostumeSystem.GetBonus(Stat);

    /// <summary>Who teaches her, if he is here: somebody may have gone to lunch.</summary>
    public ActorData? Teacher => SystemLocator.ActorSystem.IsHere(Entry.teacher) ? Entry.teacher : null;

    private string Name => TrainingTexts.Training.GetText(Stat.GetStatLabel());

    /// <summary>Out in the street, or after a scene there, nobody speaks of what a training has cost her.</summary>
    private static Func<bool> StillHere => GLOBAL.CurrentScene.IsHere;

    public static bool IsTooTiredFor(ActEntry act) => GLOBAL.Player.Energy < Math.Abs(act.energyLost);

    /// <summary>She begins. False when something else is under way: then nothing happens, and nothing may be paid.</summary>
    public bool Begin(ActEntry act)
    {
        ActorData? teacher = Teacher;
        Func<bool> isStillHere = StillHere;
        return GLOBAL.App.ForwardTime(act.time, Name, () => ApplyGain(act), () =>
        {
            if (teacher is not null) SystemLocator.UISystem.Mention(Entry.says.after, teacher.RenderData.icon, isStillHere);
        });
    }

    /// <summary>The same within a lesson.</summary>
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
