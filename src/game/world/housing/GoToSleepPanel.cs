using audio;
using core;
using localization;
using save;
using userInterface;

namespace environment;

/// <summary>Asks her at a bed what she wants to do before the day is over.</summary>
internal static class GoToSleepPanel
{
    private static readonly LocalizeString Tidur = new(1, "Home", "Tidur");
    private static readonly LocalizeString Simpan = new(2, "Home", "Simpan");
    private static readonly LocalizeString SimpanTidur = new(3, "Home", "Simpan & Tidur");

    public static void Open()
    {
        SystemLocator.UISystem.ShowButtonMenu(
            (Tidur, static () => GLOBAL.App.ToNextDay()),
            (Simpan, static () => Save(sleep: false)),
            (SimpanTidur, static () => Save(sleep: true)));
        GLOBAL.SoundLibrary.openWindow.PlaySound();
    }

    private static void Save(bool sleep) => SaveGameRequest.RequestViaSlotPanel(allowDelete: true, canUserClose: true, sleep, forceOpen: false);
}
