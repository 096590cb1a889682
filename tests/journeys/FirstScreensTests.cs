using audio;
using screens;
using userInterface;

namespace journeys;

public sealed class FirstScreensTests
{
    [Fact]
    public void She_turns_the_music_down_names_her_heroine_and_finds_the_volume_again()
    {
        using var play = new Play();
        float usual = play.Tap("settings").See<VolumeSlider>("music").Value;
        float quieter = play.Slide("music", 0.2f).See<VolumeSlider>("music").Value;
        Assert.InRange(quieter, 0.01f, usual - 0.01f);

        play.Strike(Key.Escape).Tap("newGame").Type("Al");
        Assert.False(play.Has("ok"));
        play.Type("     ");
        Assert.False(play.Has("ok"));
        play.Type("nina").Tap("ok").Tap("ok"); // there is one already, and she is asked again
        play.Type("Ayu").Tap("ok").Arrive("Rumah Ibu");

        play.Restart().Tap("settings");
        Assert.Equal(quieter, play.See<VolumeSlider>("music").Value);
    }

    [Fact]
    public void Music_and_sounds_are_each_as_loud_as_she_likes_and_steps_only_if_she_does()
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
            play.Tap("phone").Tap("close"); // which clicks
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
    public void The_menu_lives_on_without_anything_new_in_its_frames()
    {
        using var play = new Play();
        play.Watch().See<Widget>("newGame");
        play.Wait(seconds: 60);
        long before = GC.GetAllocatedBytesForCurrentThread();

        play.Wait(seconds: 10);

        // Now and then somebody there sets out anew, or does a thing for the first time. One object a frame would be 24,000 bytes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 12000);
    }
}
