using audio;
using screens;
using userInterface;

namespace journeys;

/// <summary>Main menu and settings.</summary>
public sealed class MainMenuTests
{
    [Fact]
    public void Music_volume_survives_restart_and_new_game_needs_valid_name()
    {
        using var driver = new GameDriver();
        float defaultVolume = driver.Tap("settings").WaitFor<VolumeSlider>("music").Value;
        float changedVolume = driver.SetSlider("music", 0.2f).WaitFor<VolumeSlider>("music").Value;
        Assert.InRange(changedVolume, 0.01f, defaultVolume - 0.01f);

        driver.PressKeys(Key.Escape).Tap("newGame").Type("Al");
        Assert.False(driver.CanUse("ok"));
        driver.Type("     ");
        Assert.False(driver.CanUse("ok"));
        driver.Type("nina").Tap("ok").Tap("ok"); // taken by a villager: asks again
        driver.Type("Ayu").Tap("ok").WaitForArrival("Rumah Ibu");

        driver.Restart().Tap("settings");
        Assert.Equal(changedVolume, driver.WaitFor<VolumeSlider>("music").Value);
    }

    [Fact]
    public void Music_effects_and_footsteps_follow_their_settings()
    {
        using var driver = new GameDriver();
        driver.Tap("settings").SetSlider("music", 0.3f).SetSlider("sfx", 0.7f).Tap("close").BeginGame();
        Dictionary<string, float> volumes = WalkAndRecordSounds();
        Assert.Contains("music/indoorMusic", volumes.Keys);
        Assert.Contains("sfx/footSteps-1", volumes.Keys);
        Assert.All(volumes, static sound =>
            Assert.Equal(sound.Key.StartsWith("music/", StringComparison.Ordinal) ? AudioSettings.Music : AudioSettings.Sfx, sound.Value));

        driver.Restart().Tap("settings").Tap("footstep").Tap("close").Tap("settings");
        Assert.False(driver.WaitFor<Toggle>("footstep").IsOn);
        Assert.InRange(driver.WaitFor<VolumeSlider>("sfx").Value - driver.WaitFor<VolumeSlider>("music").Value, 0.3f, 0.5f);
        driver.Tap("close").BeginGame();
        Assert.DoesNotContain("sfx/footSteps-1", WalkAndRecordSounds().Keys);

        Dictionary<string, float> WalkAndRecordSounds()
        {
            Dictionary<string, float> sounds = [];
            driver.Tap("phone").Tap("close"); // plays a click
            driver.Stage.Input.KeyDown(Key.A);
            for (int i = 0; i < 60; i++)
            {
                driver.Wait(seconds: 0.05f);
                foreach (SoundSource source in driver.Stage.Sounds.Playing) sounds[source.Sound!.Name] = source.Channel?.Decibels ?? 0;
            }
            driver.Stage.Input.KeyUp(Key.A);
            return sounds;
        }
    }

    [Fact]
    public void Main_menu_allocates_almost_no_memory_per_frame()
    {
        using var driver = new GameDriver();
        driver.EnableRendering().WaitFor<Widget>("newGame");
        driver.Wait(seconds: 60);
        long before = GC.GetAllocatedBytesForCurrentThread();

        driver.Wait(seconds: 10);

        // Some allocations are normal, such as when a villager in the background sets out. One object per frame would be 24,000
        // bytes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 12000);
    }
}
