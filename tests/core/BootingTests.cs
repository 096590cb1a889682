using audio;
using engine.tests;
using flows;

namespace core.tests;

public sealed class BootingTests : IDisposable
{
    private readonly string _contentFolder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;

    public void Dispose() => Directory.Delete(_contentFolder, recursive: true);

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
    public void Missing_content_is_reported_and_stops_the_start_if_essential(
        string missing, string name, bool canStart, string? replacement = null)
    {
        CopyContentWithout(missing);
        if (replacement is not null) File.WriteAllText(Path.Combine(_contentFolder, missing), replacement);
        using var testStage = new TestStage(contentFolder: _contentFolder);
        Booting.Start(testStage.Stage);

        var reason = (Label)testStage.Stage.Canvases.Find("reason")!;
        testStage.StepUntil(() => testStage.CanUse("newGame") || reason.Text.Contains("belum bisa dimulai"));

        Assert.Equal(canStart, testStage.CanUse("newGame"));
        Assert.Contains(testStage.LoggedErrors, fault => fault.Text.Contains(name));
    }

    [Fact]
    public void New_game_can_begin_while_the_boot_screen_fades_out()
    {
        using var testStage = new TestStage();
        Booting.Start(testStage.Stage);

        testStage.StepUntil(() => testStage.CanUse("newGame"));
        Assert.NotNull(testStage.Stage.Canvases.Find("bootProgress"));
        new InputSimulator(testStage).Tap(testStage.Stage.Canvases.Find("newGame")!);

        testStage.StepUntil(() => testStage.CanUse("input"));
    }

    [Fact]
    public void Damaged_preferences_do_not_prevent_the_start()
    {
        using var testStage = new TestStage();
        File.WriteAllText(Path.Combine(testStage.Folder, "preferences.json"), "{\"Music\": ");
        Booting.Start(testStage.Stage);

        testStage.StepUntil(() => testStage.CanUse("newGame"));

        Assert.Empty(testStage.LoggedErrors);
        Assert.Equal(-12, AudioSettings.Music);
    }

    [Fact]
    public void Damaged_saves_are_reported_and_a_new_game_can_begin()
    {
        using var testStage = new TestStage();
        File.WriteAllText(Path.Combine(testStage.Folder, "saves.db"), new string('?', 9000));
        Booting.Start(testStage.Stage);

        testStage.StepUntil(() => testStage.CanUse("ok"));
        new InputSimulator(testStage).PressKeys(Key.Enter);

        testStage.StepUntil(() => testStage.CanUse("newGame"));
    }

    [Fact]
    public void Unwritable_data_folder_is_reported_before_the_game_begins()
    {
        using var testStage = new TestStage();
        Directory.Delete(testStage.Folder);
        File.WriteAllText(testStage.Folder, "a file is no folder");
        Booting.Start(testStage.Stage);

        testStage.StepUntil(() => testStage.CanUse("ok"));
        Assert.Contains(testStage.Folder, ((Label)testStage.Stage.Canvases.Find("message")!).Text);
        new InputSimulator(testStage).PressKeys(Key.Enter);
        testStage.StepUntil(() => testStage.CanUse("newGame"));

        File.Delete(testStage.Folder);
        Directory.CreateDirectory(testStage.Folder);
    }

    [Fact]
    public void Second_instance_on_the_same_folder_shows_a_message_and_changes_nothing()
    {
        string folder = Path.Combine(_contentFolder, "data");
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
            Assert.False(first.Platform.IsDataFolderInUse);
        }

        using var next = new Stage(Platform.ForPlayer("Pelundi", folder));
        Assert.False(next.Platform.IsDataFolderInUse);
    }

    [Fact]
    public void Unwritable_folder_does_not_count_as_a_second_instance()
    {
        string file = Path.Combine(_contentFolder, "file");
        File.WriteAllText(file, "");

        using var stage = new Stage(Platform.ForPlayer("Pelundi", file));

        Assert.False(stage.Platform.IsDataFolderInUse);
    }

    private void CopyContentWithout(string missing)
    {
        foreach (string file in Directory.EnumerateFiles(TestStage.GameContentFolder, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(_contentFolder, Path.GetRelativePath(TestStage.GameContentFolder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            if (copy != Path.GetFullPath(missing, _contentFolder)) File.Copy(file, copy);
        }
    }
}
