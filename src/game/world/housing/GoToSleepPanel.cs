using audio;
using core;
using player;
using save;
using time;
using userInterface;

namespace environment;

/// <summary>Asks her at a bed what she wants to do before the day is over.</summary>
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

    /// <summary>In the morning it costs her the whole day.</summary>
    private static void GoToBed(Action goOn) =>
        AskIf(Time.Now.hour is >= 6 and < 12, HomeTexts.SureToSleepSoEarly.GetText($"{Time.Now}"), goOn);

    /// <summary>Whoever has saved once knows what that is for.</summary>
    private static void Sleep() =>
        AskIf(GLOBAL.LastSaveTime == GLOBAL.NeverSaved, HomeTexts.SureNotToSave, static () => GLOBAL.App.ToNextDay());

    private static void Save(bool sleep) =>
        SaveGameRequest.RequestViaSlotPanel(allowDelete: true, canUserClose: true, sleep, forceOpen: false);

    /// <summary>Whoever is not sure has her choice again.</summary>
    private static void AskIf(bool isDoubtful, string question, Action goOn)
    {
        if (isDoubtful) AskQuestionRequest.Raise(question, isSure => (isSure ? goOn : Open)(), isRisky: true);
        else goOn();
    }
}
