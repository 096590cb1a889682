using audio;
using core;
using player;
using save;
using time;
using userInterface;

namespace environment;

/// <summary>Menu at a bed: sleep, save, or both.</summary>
internal static class GoToSleepPanel
{
    public static void Open()
    {
        UISystem.GetPopUp<PopUpMenuButton>().Set("", close: null, mainLabel: HomeTexts.SaveAndSleep,
            (HomeTexts.Sleep, static () => GoToBed(Sleep)),
            (HomeTexts.Save, static () => Save(sleep: false)),
            (HomeTexts.SaveAndSleep, static () => GoToBed(static () => Save(sleep: true))));
        GLOBAL.SoundLibrary.openWindow.PlaySound();
    }

    /// <summary>Asks for confirmation in the morning, since sleeping then skips the whole day.</summary>
    private static void GoToBed(Action action) =>
        AskIf(Time.Now.hour is >= 6 and < 12, HomeTexts.ConfirmSleepEarly.GetText($"{Time.Now}"), action);

    /// <summary>Asks for confirmation if this game has never been saved.</summary>
    private static void Sleep() =>
        AskIf(GLOBAL.LastSaveTime == GLOBAL.NeverSaved, HomeTexts.ConfirmSleepUnsaved, static () => GLOBAL.App.ToNextDay());

    private static void Save(bool sleep) =>
        SaveGameRequest.RequestViaSlotPanel(allowDelete: true, canUserClose: true, sleep, forceOpen: false);

    /// <summary>Runs the action, after a confirmation if it is doubtful. If the player declines, the menu opens again.</summary>
    private static void AskIf(bool needsConfirmation, string question, Action action)
    {
        if (!needsConfirmation)
        {
            action();
            return;
        }
        AskQuestionRequest.Raise(question, OnAnswer, isRisky: true);

        void OnAnswer(bool isSure)
        {
            if (isSure) action();
            else Open();
        }
    }
}
