using System.Numerics;
using actor;
using core;
using dialog;
using environment;

namespace journeys;

/// <summary>Quick taps and key presses at doors.</summary>
public sealed class InputDebounceTests : IDisposable
{
    private readonly Play _play = new Play().BeginGame();

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Door_tapped_twice_during_fade_in_still_opens()
    {
        _play.GoTo("Area 1").At("12:00");
        SceneData street = _play.Place("Area 2");
        GLOBAL.App.FastTravel(street, EnvironmentSystem.GetGatePosition(street, _play.Place("Toserba")));
        _play.WaitUntil(() => GLOBAL.CurrentScene == street && SystemLocator.InputService.Enabled);

        Vector2 door = Play.MiddleOf(_play.Gate("Toserba"));
        _play.TapWorld(door).Wait(seconds: 0.4f).TapWorld(door).Arrive("Toserba");
    }

    [Fact]
    public void Key_press_meant_for_end_of_cutscene_does_not_open_nearby_door()
    {
        _play.RideTo("Area 2").At("12:00");
        GLOBAL.Player.Position = _play.Gate("Toserba").Get<SceneGate>()!.SpawnPosition;
        SystemLocator.InputService.Disable();
        for (int line = 0; line < 3; line++) _play.Wait(seconds: 1.4f).Strike(Key.E);

        _play.Wait(seconds: 0.8f);
        SystemLocator.InputService.Enable();
        _play.Wait(seconds: 0.6f).Strike(Key.E).Wait(seconds: 2);
        Assert.Equal(_play.Place("Area 2"), GLOBAL.CurrentScene);

        _play.Strike(Key.E).Arrive("Toserba");
    }

    [Theory]
    [InlineData(Key.E, 0.2f)]
    [InlineData(Key.E, 0.6f)]
    [InlineData(Key.E, 0.9f)]
    [InlineData(null, 0.2f)]    // null: a tap
    [InlineData(null, 0.6f)]
    [InlineData(null, 0.9f)]
    public void Closed_door_tells_opening_hours_once_per_series_of_quick_presses(Key? key, float pace)
    {
        _play.RideTo("Area 2").At("06:00");
        SceneGate bank = _play.Gate("Bank").Get<SceneGate>()!;
        GLOBAL.Player.Position = bank.SpawnPosition;
        _play.Wait(seconds: 1);
        int told = 0;
        SystemLocator.DialogSystem.Presenter.SpeakerShown += _ => told++;

        Strike();
        while (SystemLocator.DialogSystem.IsTalking) Strike();
        double calm = _play.Stage.Now + 1.5;
        while (_play.Stage.Now < calm) Strike();
        Assert.Equal(1, told);

        _play.Wait(seconds: 1);
        Strike();
        Assert.Equal(2, told);

        void Strike()
        {
            if (key is { } struck) _play.Strike(struck);
            else _play.TapWorld(Play.MiddleOf(bank.Object));
            _play.Wait(pace);
        }
    }
}
