/*
 * Checks the name entry for a new game, the sound settings and the memory use of the idle main
 * menu. The tests start in the main menu and act through GameDriver by taps, typing and sliders.
 * Settings are read back after the window was reopened or the game restarted, and
 * WalkAndRecordVolumes tells which sounds the game played and how loud they were.
 */
using audio;
using screens;
using userInterface;

namespace journeys;

/// <summary>Main menu and settings.</summary>
public sealed class MainMenuTests : IDisposable
{
    private const string Footstep = "sfx/footSteps-1";

    private readonly GameDriver _driver = new();

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void New_game_needs_valid_name()
    {
        _driver.Tap("newGame").Type("Al");
        Assert.False(_driver.CanUse("ok")); // too short
        // Spaces do not help a name to reach the needed length.
        _driver.Type("     ");
        Assert.False(_driver.CanUse("ok"));
        _driver.Type("nina").Tap("ok").Tap("ok"); // taken by a villager: after a message, the game asks again
        _driver.Type("Ayu").Tap("ok").WaitForArrival("Rumah Ibu");
    }

    [Fact]
    public void Volumes_survive_restart()
    {
        float defaultVolume = _driver.Tap("settings").WaitFor<VolumeSlider>("music").Value;
        float music = _driver.SetSlider("music", 0.2f).WaitFor<VolumeSlider>("music").Value;
        float effects = _driver.SetSlider("sfx", 0.7f).WaitFor<VolumeSlider>("sfx").Value;
        // The upper bound proves that the slider really moved. With an untouched default, the
        // check after the restart would say nothing.
        Assert.InRange(music, 0.01f, defaultVolume - 0.01f);
        // The sliders were set to 0.2 and 0.7, which is 0.5 apart, and 0.1 to either side is
        // tolerated.
        Assert.InRange(effects - music, 0.4f, 0.6f);

        _driver.Tap("close").Restart().Tap("settings");
        Assert.Equal(music, _driver.WaitFor<VolumeSlider>("music").Value);
        Assert.Equal(effects, _driver.WaitFor<VolumeSlider>("sfx").Value);
    }

    [Fact]
    public void Music_and_effects_follow_their_own_volumes()
    {
        _driver.Tap("settings").SetSlider("music", 0.3f).SetSlider("sfx", 0.7f).Tap("close").BeginGame();
        Dictionary<string, float> volumes = WalkAndRecordVolumes();

        Assert.Equal(AudioSettings.Music, volumes["music/indoorMusic"]);
        Assert.Equal(AudioSettings.Sfx, volumes[Footstep]);
        Assert.All(volumes, static sound =>
            Assert.Equal(sound.Key.StartsWith("music/", StringComparison.Ordinal) ? AudioSettings.Music : AudioSettings.Sfx, sound.Value));
    }

    [Fact]
    public void Footsteps_can_be_turned_off()
    {
        _driver.Tap("settings").Tap("footstep").Tap("close").Tap("settings");
        Assert.False(_driver.WaitFor<Toggle>("footstep").IsOn);

        _driver.Tap("close").BeginGame();
        Assert.DoesNotContain(Footstep, WalkAndRecordVolumes().Keys);
    }

    [Fact]
    public void Main_menu_allocates_almost_no_memory_per_frame()
    {
        _driver.EnableRendering().WaitFor<Widget>("newGame");
        // One minute lets the allocations of the start pass before the measurement begins.
        _driver.Wait(seconds: 60);
        // This counter covers the current thread and only grows, so the difference below cannot be
        // negative.
        long before = GC.GetAllocatedBytesForCurrentThread();

        _driver.Wait(seconds: 10);

        // Some allocations are normal, such as when a villager in the background sets out. One object per frame would be 24,000
        // bytes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 12000);
    }

    /// <summary>Volumes in decibels of all sounds that are played by a click and a short walk.</summary>
    private Dictionary<string, float> WalkAndRecordVolumes()
    {
        Dictionary<string, float> volumes = [];
        _driver.Tap("phone").Tap("close");
        _driver.HoldKey(Key.A);
        // 60 steps of 0.05 s make three seconds of walking.
        for (int i = 0; i < 60; i++)
        {
            _driver.Wait(seconds: 0.05f);
            // Samples what is playing at this moment. A sound met again overwrites its earlier
            // volume, and one without a channel is recorded as 0.
            foreach (SoundSource source in _driver.Stage.Sounds.Playing) volumes[source.Sound!.Name] = source.Channel?.Decibels ?? 0;
        }
        _driver.ReleaseKey(Key.A);
        return volumes;
    }
}
