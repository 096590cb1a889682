using audio;
using core;
using save;
using userInterface;

namespace environment;

/// <summary>Asks her at a bed what she wants to do before the day is over.</summary>
internal static class GoToSleepPanel
{
    public static void Open()
    {
        UISystem.GetPopUp<PopUpMenuButton>().Set("", close: null, main: HomeTexts.SimpanTidur,
            (HomeTexts.Tidur, static () => GLOBAL.App.ToNextDay()),
            (HomeTexts.Simpan, static () => Save(sleep: false)),
            (HomeTexts.SimpanTidur, static () => Save(sleep: true)));
        GLOBAL.SoundLibrary.openWindow.PlaySound();
    }

    private static void Save(bool sleep) =>
        SaveGameRequest.RequestViaSlotPanel(allowDelete: true, canUserClose: true, sleep, forceOpen: false);
}
