using audio;
using screens;
using userInterface;

namespace journeys;

/// <summary>Main menu and settings.</summary>
public sealed class FirstScreensTests
{
    [Fact]
    public void Music_volume_survives_restart_and_new_game_needs_valid_name()
    {
        using var play = new Play();
        float usual = play.Tap("settings").See<VolumeSlider>("music").Value;
        float quieter = play.Slide("music", 0.2f).See<VolumeSlider>("music").Value;
        Assert.InRange(quieter, 0.01f, usual - 0.01f);

        play.Strike(Key.Escape).Tap("newGame").Type("Al");
        Assert.False(play.Has("ok"));
        play.Type("     ");
        Assert.False(play.Has("ok"));
        play.Type("nina").Tap("ok").Tap("ok"); // taken by a villager: asks again
        play.Type("Ayu").Tap("ok").Arrive("Rumah Ibu");

        play.Restart().Tap("settings");
        Assert.Equal(quieter, play.See<VolumeSlider>("music").Value);
    }

    [Fact]
    public void Music_effects_and_footsteps_follow_their_settings()
    {
        using var play = new Play();
        play.Tap("settings").Slide("music", 0.3f).Slide("sfx", 0.7f).Tap("close").BeginGame();
        Dictionary<string, float> heard = Walk();
        Assert.Contains("music/indoorMusic", heard.Keys);
        Assert.Contains("sfx/footSteps-1", heard.Keys);
        Assert.All(heard, static sound =>
            Assert.Equal(sound.Key.StartsWith("music/", StringComparison.Ordinal) ? AudioSettings.Music : AudioSettings.Sfx, sound.Value));

        play.Restart().Tap("settings").Tap("footstep").Tap("close").Tap("settings");
        Assert.False(play.See<Toggle>("footstep").IsOn);
        Assert.InRange(play.See<VolumeSlider>("sfx").Value - play.See<VolumeSlider>("music").Value, 0.3f, 0.5f);
        play.Tap("close").BeginGame();
        Assert.DoesNotContain("sfx/footSteps-1", Walk().Keys);

        Dictionary<string, float> Walk()
        {
            Dictionary<string, float> sounds = [];
            play.Tap("phone").Tap("close"); // plays a click
            play.Stage.Input.KeyDown(Key.A);
            for (int i = 0; i < 60; i++)
            {
                play.Wait(seconds: 0.05f);
                foreach (SoundSource one in play.Stage.Sounds.Playing) sounds[one.Sound!.Name] = one.Channel?.Decibels ?? 0;
            }
            play.Stage.Input.KeyUp(Key.A);
            return sounds;
        }
    }

    [Fact]
    public void Main_menu_allocates_almost_no_memory_per_frame()
    {
        using var play = new Play();
        play.Watch().See<Widget>("newGame");
        play.Wait(seconds: 60);
        long before = GC.GetAllocatedBytesForCurrentThread();

        play.Wait(seconds: 10);

        // Some allocations are normal, such as when a villager in the background sets out. One object per frame would be 24,000
        // bytes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 12000);
    }
}
