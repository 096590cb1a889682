/*
 * Checks how doors treat input that comes in quick succession or at an awkward moment: during a
 * fade-in, right after a cutscene, or as a series at a closed door. The results depend on the gaps
 * between presses, so the waits are part of each scenario and cannot be shortened freely.
 */
using System.Numerics;
using actor;
using core;
using dialog;
using environment;

namespace journeys;

/// <summary>Quick taps and key presses at doors.</summary>
public sealed class DoorInputTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame();

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Door_tapped_twice_during_fade_in_still_opens()
    {
        _driver.GoTo("Area 1").SetTime("12:00");
        SceneData street = _driver.Place("Area 2");
        GLOBAL.App.FastTravel(street, EnvironmentSystem.GetGatePosition(street, _driver.Place("Toserba")));
        // Ends as soon as the street accepts input, so that the first tap can still fall into the
        // fade-in.
        _driver.WaitUntil(() => GLOBAL.CurrentScene == street && SystemLocator.InputService.Enabled);

        Vector2 door = GameDriver.CenterOf(_driver.Gate("Toserba"));
        _driver.TapWorld(door).Wait(seconds: 0.4f).TapWorld(door).WaitForArrival("Toserba");
    }

    [Fact]
    public void Key_press_meant_for_end_of_cutscene_does_not_open_nearby_door()
    {
        _driver.FastTravelTo("Area 2").SetTime("12:00");
        GLOBAL.Player.Position = _driver.Gate("Toserba").Get<SceneGate>()!.SpawnPosition;
        SystemLocator.InputService.Disable();
        for (int line = 0; line < 3; line++) _driver.Wait(seconds: 1.4f).PressKeys(Key.E); // as if reading a cutscene

        _driver.Wait(seconds: 0.8f);
        SystemLocator.InputService.Enable();
        // This press comes 0.8 + 0.6 = 1.4 seconds after the last one, the same rhythm as before,
        // so it still counts as reading on. After the 2 seconds of rest, the next press opens the
        // door.
        _driver.Wait(seconds: 0.6f).PressKeys(Key.E).Wait(seconds: 2);
        Assert.Equal(_driver.Place("Area 2"), GLOBAL.CurrentScene);

        _driver.PressKeys(Key.E).WaitForArrival("Toserba");
    }

    [Theory]
    [InlineData(true, 0.2f)]
    [InlineData(true, 0.6f)]
    [InlineData(true, 0.9f)]
    [InlineData(false, 0.2f)]
    [InlineData(false, 0.6f)]
    [InlineData(false, 0.9f)]
    public void Closed_door_tells_opening_hours_once_per_series_of_key_presses_or_taps(bool usesKey, float pauseSeconds)
    {
        _driver.FastTravelTo("Area 2").SetTime("06:00");
        SceneGate bank = _driver.Gate("Bank").Get<SceneGate>()!;
        GLOBAL.Player.Position = bank.SpawnPosition;
        _driver.Wait(seconds: 1);
        int dialogCount = 0;
        SystemLocator.DialogSystem.Presenter.SpeakerShown += _ => dialogCount++;

        PressOrTap();
        while (SystemLocator.DialogSystem.IsTalking) PressOrTap();
        // Input goes on for 1.5 seconds after the dialog has closed, and must not open it again.
        double endOfSeries = _driver.Stage.Now + 1.5;
        while (_driver.Stage.Now < endOfSeries) PressOrTap();
        Assert.Equal(1, dialogCount);

        // With the pause that ends PressOrTap, the rest lasts 1.2 to 1.9 seconds, which has to be
        // enough for the next input to start a new series.
        _driver.Wait(seconds: 1);
        PressOrTap();
        Assert.Equal(2, dialogCount);

        void PressOrTap()
        {
            if (usesKey) _driver.PressKeys(Key.E);
            else _driver.TapWorld(GameDriver.CenterOf(bank.Object));
            _driver.Wait(pauseSeconds);
        }
    }
}
