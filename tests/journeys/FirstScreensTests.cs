using screens;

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
