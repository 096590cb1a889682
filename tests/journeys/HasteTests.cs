/*
 * Plays an impatient player who taps or strikes a key in a steady rhythm, and checks that doors
 * neither miss her nor react too often. The tests set time and place through Play, repeat the
 * input at fixed intervals, and then look at the scene or at how often a speaker was shown. The
 * intervals are the point of each test, so changing a wait changes what is tested.
 */
using System.Numerics;
using actor;
using core;
using dialog;
using environment;

namespace journeys;

/// <summary>She reads on without looking, and goes on when there is nothing left to read.</summary>
public sealed class HasteTests : IDisposable
{
    private readonly Play _play = new Play().BeginGame();

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Who_taps_a_door_before_it_is_light_there_taps_again_and_goes_in()
    {
        _play.GoTo("Area 1").At("12:00");
        SceneData street = _play.Place("Area 2");
        GLOBAL.App.FastTravel(street, EnvironmentSystem.GetGatePosition(street, _play.Place("Toserba")));
        // Waits only for the scene and for input, not for the light, so that the first tap comes
        // early.
        _play.WaitUntil(() => GLOBAL.CurrentScene == street && SystemLocator.InputService.Enabled);

        Vector2 door = Play.MiddleOf(_play.Gate("Toserba"));
        _play.TapWorld(door).Wait(seconds: 0.4f).TapWorld(door).Arrive("Toserba");
    }

    [Fact]
    public void Who_reads_a_scene_line_by_line_does_not_open_the_door_at_which_it_ends()
    {
        _play.RideTo("Area 2").At("12:00");
        GLOBAL.Player.Position = _play.Gate("Toserba").Get<SceneGate>()!.SpawnPosition;
        SystemLocator.InputService.Disable();
        for (int line = 0; line < 3; line++) _play.Wait(seconds: 1.4f).Strike(Key.E);

        _play.Wait(seconds: 0.8f);
        SystemLocator.InputService.Enable();
        // Falls 0.8 + 0.6 = 1.4 seconds after the third strike and so keeps her rhythm, though
        // input has been enabled for only 0.6 seconds. This strike must not open the door, but the
        // one after a pause of two seconds must.
        _play.Wait(seconds: 0.6f).Strike(Key.E).Wait(seconds: 2);
        Assert.Equal(_play.Place("Area 2"), GLOBAL.CurrentScene);

        _play.Strike(Key.E).Arrive("Toserba");
    }

    [Theory]
    [InlineData(Key.E, 0.2f)]
    [InlineData(Key.E, 0.6f)]
    [InlineData(Key.E, 0.9f)]
    [InlineData(null, 0.2f)]    // she taps
    [InlineData(null, 0.6f)]
    [InlineData(null, 0.9f)]
    public void A_closed_door_tells_its_hours_once_until_she_asks_again(Key? key, float pace)
    {
        _play.RideTo("Area 2").At("06:00");
        SceneGate bank = _play.Gate("Bank").Get<SceneGate>()!;
        GLOBAL.Player.Position = bank.SpawnPosition;
        _play.Wait(seconds: 1);
        int told = 0;
        SystemLocator.DialogSystem.Presenter.SpeakerShown += _ => told++;

        Strike();
        while (SystemLocator.DialogSystem.IsTalking) Strike();
        // She goes on for 1.5 seconds after the talk: at a pace of 0.9, these are two more
        // strikes, at 0 and 0.9 seconds.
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
