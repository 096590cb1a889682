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
    private const string ClockIcon = "<sprite=9>", EnergyIcon = "<sprite=8>";

    public ActivitySetting.Entry Entry { get; } = GLOBAL.ActivitySetting[activity];
    public StatType Stat => Entry.coin.statType;

    /// <summary>Whether the training needs a library card that the player doesn't have.</summary>
    public bool NeedsLibraryCard => activity == ActivityType.PerpusPengetahuan && !GLOBAL.LibraryMember;

    /// <summary>What the worn clothes add to the gain.</summary>
    public int Bonus => SystemLocator.CostumeSystem.GetBonus(Stat);

    /// <summary>The teacher, or null while the teacher is away.</summary>
    public ActorData? Teacher => SystemLocator.ActorSystem.IsPresent(Entry.teacher) ? Entry.teacher : null;

    private string Name => TrainingTexts.Training.GetText(Stat.GetStatLabel());

    public static bool IsTooTiredFor(ActEntry session) => GLOBAL.Player.Energy < Math.Abs(session.energyLost);

    /// <summary>Starts the training. False if another flow is running; then the player must not pay.</summary>
    public bool Begin(ActEntry session)
    {
        ActorData? teacher = Teacher;
        Func<bool> checkPlace = GLOBAL.WhileInThisPlace();
        return GLOBAL.App.ForwardTime(session.time, Name, () => ApplyGain(session), () =>
        {
            if (teacher is not null) SystemLocator.UISystem.Notify(Entry.says.after, teacher.RenderData.icon, checkPlace);
        });
    }

    /// <summary>Starts the training within a tutorial, without the teacher's words at the end.</summary>
    /// <param name="whileDark">Called after the training, while the screen is still dark.</param>
    /// <param name="onComplete">Called when the village is visible again.</param>
    public void BeginInTutorial(Action whileDark, Action onComplete) => GLOBAL.App.JustForwardTime(Entry.coin.time, Name, () =>
    {
        whileDark();
        ApplyGain(Entry.coin);
    }, onComplete);

    private void ApplyGain(ActEntry session)
    {
        int energyChange = session.energyLost; // negative if the training costs energy
        GLOBAL.Player.Energy += energyChange;
        SystemLocator.StatSystem.AddStat(session.statType, session.gain + Bonus);
        Func<bool> checkPlace = GLOBAL.WhileInThisPlace();
        GLOBAL.Player.ShowFloatingText($"{ClockIcon} {TextFormat.Signed(session.time)}", GLOBAL.SoundLibrary.statUp, checkPlace);
        GLOBAL.Player.ShowFloatingText($"{EnergyIcon} {TextFormat.Signed(energyChange)}", GLOBAL.SoundLibrary.statUp, checkPlace);
    }
}
