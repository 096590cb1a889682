using audio;
using engine.tests;
using flows;

namespace core.tests;

public sealed class BootingTests : IDisposable
{
    private readonly string _content = Directory.CreateTempSubdirectory("pelundi-test-").FullName;

    public void Dispose() => Directory.Delete(_content, recursive: true);

    [Theory]
    [InlineData("catalogue/GlobalData.json", "GlobalData", false)]
    [InlineData("facts/Day.json", "dayBlackboardRef", false)]
    [InlineData("people/looks.json", "looks.json", false)]
    [InlineData("sound/sounds.json", "soundLibrary", true)]
    [InlineData("sound/music/mainMenu.ogg", "music/mainMenu", true)]
    [InlineData("icons/icons.json", "spriteLibraryRef", true)]
    [InlineData("labels/labels.json", "localizationDataRef", true)]
    [InlineData("ui/title.svg", "ui/title", true)]
    [InlineData("ui/kit.json", "ui/kit.json", true)]
    [InlineData("places/area-1.json", "Area 1", true)] // background of the main menu
    [InlineData("places/area-1.json", "has no spot", true, """{ "name": "Area 1" }""")]
    [InlineData("moves/cloth.json", "pictures: is missing", true, """{ "name": "Laundry" }""")]
    public void Missing_content_is_reported_and_stops_the_start_if_essential(string missing, string name, bool starts, string? rest = null)
    {
        CopyContentWithout(missing);
        if (rest is not null) File.WriteAllText(Path.Combine(_content, missing), rest);
        using var quiet = new QuietStage(content: _content);
        Booting.Start(quiet.Stage);

        var reason = (Label)quiet.Stage.Canvases.Find("reason")!;
        quiet.StepUntil(() => quiet.Has("newGame") || reason.Text.Contains("belum bisa dimulai"));

        Assert.Equal(starts, quiet.Has("newGame"));
        Assert.Contains(quiet.Faults, fault => fault.Text.Contains(name));
    }

    [Fact]
    public void New_game_can_begin_while_the_boot_screen_fades_out()
    {
        using var quiet = new QuietStage();
        Booting.Start(quiet.Stage);

        quiet.StepUntil(() => quiet.Has("newGame"));
        Assert.NotNull(quiet.Stage.Canvases.Find("way"));
        new Hand(quiet).Tap(quiet.Stage.Canvases.Find("newGame")!);

        quiet.StepUntil(() => quiet.Has("input"));
    }

    [Fact]
    public void Damaged_preferences_do_not_prevent_the_start()
    {
        using var quiet = new QuietStage();
        File.WriteAllText(Path.Combine(quiet.Folder, "preferences.json"), "{\"Music\": ");
        Booting.Start(quiet.Stage);

        quiet.StepUntil(() => quiet.Has("newGame"));

        Assert.Empty(quiet.Faults);
        Assert.Equal(-12, AudioSettings.Music);
    }

    [Fact]
    public void Damaged_saves_are_reported_and_a_new_game_can_begin()
    {
        using var quiet = new QuietStage();
        File.WriteAllText(Path.Combine(quiet.Folder, "saves.db"), new string('?', 9000));
        Booting.Start(quiet.Stage);

        quiet.StepUntil(() => quiet.Has("ok"));
        new Hand(quiet).Strike(Key.Enter);

        quiet.StepUntil(() => quiet.Has("newGame"));
    }

    [Fact]
    public void Unwritable_data_folder_is_reported_before_the_game_begins()
    {
        using var quiet = new QuietStage();
        Directory.Delete(quiet.Folder);
        File.WriteAllText(quiet.Folder, "a file is no folder");
        Booting.Start(quiet.Stage);

        quiet.StepUntil(() => quiet.Has("ok"));
        Assert.Contains(quiet.Folder, ((Label)quiet.Stage.Canvases.Find("words")!).Text);
        new Hand(quiet).Strike(Key.Enter);
        quiet.StepUntil(() => quiet.Has("newGame"));

        File.Delete(quiet.Folder);
        Directory.CreateDirectory(quiet.Folder);
    }

    [Fact]
    public void Second_instance_on_the_same_folder_shows_a_message_and_changes_nothing()
    {
        string folder = Path.Combine(_content, "data");
        using (var first = new Stage(Platform.ForPlayer("Pelundi", folder)))
        {
            File.WriteAllText(Path.Combine(folder, "preferences.json"), "{\"Language\":\"English\"}");
            using (var second = new Stage(Platform.ForPlayer("Pelundi", folder)))
            {
                Booting.Start(second);
                second.Step(1);
                second.Platform.Preferences.Set("Music", -3);

                Assert.Contains("already open", ((Label)second.Canvases.Find("reason")!).Text);
                Assert.True(second.Canvases.CanReach((Widget)second.Canvases.Find("close")!));
            }
            Assert.Equal(["preferences.json", "running.lock"], Directory.EnumerateFiles(folder).Select(Path.GetFileName).Order());
            Assert.Equal("{\"Language\":\"English\"}", File.ReadAllText(Path.Combine(folder, "preferences.json")));
            Assert.False(first.Platform.IsSecondRun);
        }

        using var next = new Stage(Platform.ForPlayer("Pelundi", folder));
        Assert.False(next.Platform.IsSecondRun);
    }

    [Fact]
    public void Unwritable_folder_does_not_count_as_a_second_instance()
    {
        string file = Path.Combine(_content, "file");
        File.WriteAllText(file, "");

        using var stage = new Stage(Platform.ForPlayer("Pelundi", file));

        Assert.False(stage.Platform.IsSecondRun);
    }

    private void CopyContentWithout(string missing)
    {
        foreach (string file in Directory.EnumerateFiles(QuietStage.RealContent, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(_content, Path.GetRelativePath(QuietStage.RealContent, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            if (copy != Path.GetFullPath(missing, _content)) File.Copy(file, copy);
        }
    }
}
