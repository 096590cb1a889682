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
        UISystem.GetPopUp<PopUpMenuButton>().Set("", close: null, main: HomeTexts.SimpanTidur,
            (HomeTexts.Tidur, static () => GoToBed(Sleep)),
            (HomeTexts.Simpan, static () => Save(sleep: false)),
            (HomeTexts.SimpanTidur, static () => GoToBed(static () => Save(sleep: true))));
        GLOBAL.SoundLibrary.openWindow.PlaySound();
    }

    /// <summary>Asks for confirmation in the morning, since sleeping then skips the whole day.</summary>
    private static void GoToBed(Action goOn) =>
        AskIf(Time.Now.hour is >= 6 and < 12, HomeTexts.SureToSleepSoEarly.GetText($"{Time.Now}"), goOn);

    /// <summary>Asks for confirmation if the player has never saved a game.</summary>
    private static void Sleep() =>
        AskIf(GLOBAL.LastSaveTime == GLOBAL.NeverSaved, HomeTexts.SureNotToSave, static () => GLOBAL.App.ToNextDay());

    private static void Save(bool sleep) =>
        SaveGameRequest.RequestViaSlotPanel(allowDelete: true, canUserClose: true, sleep, forceOpen: false);

    /// <summary>Runs the action, after a confirmation if it is doubtful. If the player declines, the menu opens again.</summary>
    private static void AskIf(bool isDoubtful, string question, Action goOn)
    {
        if (isDoubtful) AskQuestionRequest.Raise(question, isSure => (isSure ? goOn : Open)(), isRisky: true);
        else goOn();
    }
}
