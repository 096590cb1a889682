using System.Numerics;
using actor;
using audio;
using core;
using save;
using userInterface;

namespace environment;

/// <summary>Her bed. When she taps it she walks there and is asked what she wants to do before the day is over.</summary>
public sealed class GoToSleepPanel(Vector2 standPosition) : Component
{
    // Beside the pillow is as good as beside the feet.
    private const float StopDistance = 0.87f;

    private WorldButton _button = null!;

    protected override void OnCreate()
    {
        _button = Object.Get<WorldButton>()
            ?? throw new InvalidOperationException($"'{Object}' has no button, so nobody can go to sleep there.");
        _button.OnClick += WalkThere;
    }

    protected override void OnDestroy() => _button.OnClick -= WalkThere;

    private void WalkThere() => GLOBAL.Player.WalkTo(standPosition, Ask, onInterrupted: null, playAction: false, StopDistance);

    private static void Ask()
    {
        SystemLocator.UISystem.ShowButtonMenu(
            (HomeTexts.Tidur, static () => GLOBAL.App.ToNextDay()),
            (HomeTexts.Simpan, static () => Save(sleep: false)),
            (HomeTexts.SimpanTidur, static () => Save(sleep: true)));
        GLOBAL.SoundLibrary.openWindow.PlaySound();
    }

    private static void Save(bool sleep) =>
        SaveGameRequest.RequestViaSlotPanel(allowDelete: true, canUserClose: true, sleep, forceOpen: false);
}
