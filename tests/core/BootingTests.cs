/*
 * Boots the game on content, preferences, saves or data folders that are missing, damaged or
 * already in use, and checks what the player sees and what is logged. xUnit builds a new instance
 * of this class per test case, so no two cases share the temporary folder, which Dispose deletes.
 * Tests of content fill it with a copy of the game's content that lacks one file, and run a
 * TestStage on that copy. Tests of several instances use only its data subfolder and open Stage
 * objects directly.
 */
using audio;
using flows;

namespace core.tests;

public sealed class BootingTests : IDisposable
{
    private readonly string _contentFolder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;

    /// <summary>
    /// No test creates this folder. The one that writes preferences into it relies on the first
    /// instance having created it.
    /// </summary>
    private string DataFolder => Path.Combine(_contentFolder, "data");

    public void Dispose() => Directory.Delete(_contentFolder, recursive: true);

    /// <summary>
    /// The second value is what the logged error must contain, which can be the name of a reference
    /// instead of the file: without facts/Day.json, it is dayBlackboardRef.
    /// </summary>
    [Theory]
    [InlineData("catalogue/GlobalData.json", "GlobalData")]
    [InlineData("facts/Day.json", "dayBlackboardRef")]
    [InlineData("people/looks.json", "looks.json")]
    public void Start_without_essential_content_shows_an_error(string missingFile, string reportedName)
    {
        CopyContentWithout(missingFile);
        using var testStage = new TestStage(contentFolder: _contentFolder);
        Booting.Start(testStage.Stage);

        // The label is looked up once, before any step, and its text is then polled while the
        // stage steps. So it must exist as soon as Start returns, and the same object must later
        // show the error.
        var reason = (Label)testStage.Stage.Canvases.Find("reason")!;
        testStage.StepUntil(() => reason.Text.Contains("belum bisa dimulai"));

        Assert.False(testStage.IsInMainMenu);
        Assert.Contains(testStage.LoggedErrors, fault => fault.Text.Contains(reportedName));
    }

    [Theory]
    [InlineData("sound/sounds.json", "soundLibrary")]
    [InlineData("sound/music/mainMenu.ogg", "music/mainMenu")]
    [InlineData("icons/icons.json", "spriteLibraryRef")]
    [InlineData("labels/labels.json", "localizationDataRef")]
    [InlineData("ui/title.svg", "ui/title")]
    [InlineData("ui/kit.json", "ui/kit.json")]
    [InlineData("places/area-1.json", "Area 1")] // background of the main menu
    public void Other_missing_content_is_reported_and_the_game_starts(string missingFile, string reportedName)
    {
        CopyContentWithout(missingFile);

        AssertStartsAndReports(reportedName);
    }

    [Theory]
    [InlineData("places/area-1.json", """{ "name": "Area 1" }""", "has no spot")]
    [InlineData("moves/cloth.json", """{ "name": "Laundry" }""", "pictures: is missing")]
    public void Incomplete_content_is_reported_and_the_game_starts(string file, string incompleteText, string reportedFault)
    {
        // The copy leaves the file out but creates its directory, so that the incomplete text can
        // be written in its place.
        CopyContentWithout(file);
        File.WriteAllText(Path.Combine(_contentFolder, file), incompleteText);

        AssertStartsAndReports(reportedFault);
    }

    [Fact]
    public void New_game_can_begin_while_the_boot_screen_fades_out()
    {
        using var testStage = new TestStage();
        testStage.StartProgram();
        // Proves that the boot screen is still there when the button is tapped. Without this
        // check, the test would also pass after the fade, and show nothing about the overlap.
        Assert.NotNull(testStage.Stage.Canvases.Find("bootProgress"));

        new InputSimulator(testStage).Tap(testStage.Stage.Canvases.Find("newGame")!);

        testStage.StepUntil(() => testStage.CanUse("input")); // the question for the name
    }

    [Fact]
    public void Damaged_preferences_are_replaced_by_the_default_settings()
    {
        const float defaultDecibels = -12;
        using var testStage = new TestStage();
        // The JSON ends before the value of Music, so it can't be parsed. It has to be written
        // before StartProgram, which must fall back to -12 without logging an error.
        File.WriteAllText(Path.Combine(testStage.Folder, "preferences.json"), "{\"Music\": ");

        testStage.StartProgram();

        Assert.Empty(testStage.LoggedErrors);
        Assert.Equal(defaultDecibels, AudioSettings.Music);
    }

    [Fact]
    public void Damaged_saves_are_reported_and_a_new_game_can_begin()
    {
        using var testStage = new TestStage();
        File.WriteAllText(Path.Combine(testStage.Folder, "saves.db"), new string('?', 9000));
        Booting.Start(testStage.Stage);

        // Enter counts only once the button of the report can be used, so the test waits for it
        // first. The main menu has to follow that answer.
        testStage.StepUntil(() => testStage.CanUse("ok"));
        new InputSimulator(testStage).PressKeys(Key.Enter);

        testStage.StepUntil(() => testStage.IsInMainMenu);
    }

    [Fact]
    public void Unwritable_data_folder_is_reported_before_the_game_begins()
    {
        using var testStage = new TestStage();
        // Delete without the recursive flag throws if the folder holds anything, so the stage must
        // not have written to it yet. A file then takes over the path, which keeps the game from
        // creating a folder there.
        Directory.Delete(testStage.Folder);
        File.WriteAllText(testStage.Folder, "a file is no folder");
        Booting.Start(testStage.Stage);

        testStage.StepUntil(() => testStage.CanUse("ok"));
        Assert.Contains(testStage.Folder, ((Label)testStage.Stage.Canvases.Find("message")!).Text);
        new InputSimulator(testStage).PressKeys(Key.Enter);
        testStage.StepUntil(() => testStage.IsInMainMenu);

        // The stage deletes its folder at the end.
        File.Delete(testStage.Folder);
        Directory.CreateDirectory(testStage.Folder);
    }

    [Fact]
    public void Second_instance_on_the_same_folder_shows_a_message()
    {
        using Stage first = StartInstance();
        using Stage second = StartInstance();
        // The language is set before the start because the check below looks for English words,
        // while the first test of this class gets its message in Indonesian.
        second.Platform.Preferences.Set("Language", "English");
        Booting.Start(second);
        second.Step(1);

        Assert.Contains("already open", ((Label)second.Canvases.Find("reason")!).Text);
        Assert.True(second.Canvases.CanReach((Widget)second.Canvases.Find("close")!));
    }

    [Fact]
    public void Second_instance_on_the_same_folder_changes_no_files()
    {
        const string preferences = "{\"Language\":\"English\"}";
        using Stage first = StartInstance();
        // Written after the first instance has started and before the second does, so a later
        // difference can only come from what runs below.
        File.WriteAllText(Path.Combine(DataFolder, "preferences.json"), preferences);
        using (Stage second = StartInstance())
        {
            Booting.Start(second);
            second.Step(1);
            // This change must stay in memory. The files are compared after the second instance is
            // disposed, so that a write delayed until then is noticed too.
            second.Platform.Preferences.Set("Music", -3);
        }

        // The names are sorted because the file system guarantees no order. The lock is expected
        // since the first instance is still open.
        Assert.Equal(["preferences.json", "running.lock"], Directory.EnumerateFiles(DataFolder).Select(Path.GetFileName).Order());
        Assert.Equal(preferences, File.ReadAllText(Path.Combine(DataFolder, "preferences.json")));
    }

    [Fact]
    public void Data_folder_is_in_use_only_while_another_instance_runs()
    {
        // The order of the two matters: the first takes the folder, the second finds it taken.
        // Both are disposed at the end of the block, so the next instance must find it free.
        using (Stage first = StartInstance())
        using (Stage second = StartInstance())
        {
            Assert.False(first.Platform.IsDataFolderInUse);
            Assert.True(second.Platform.IsDataFolderInUse);
        }

        using Stage next = StartInstance();
        Assert.False(next.Platform.IsDataFolderInUse);
    }

    [Fact]
    public void Unwritable_folder_does_not_count_as_a_second_instance()
    {
        // The data folder is given the path of a file, so nothing can be created inside it. That
        // failure must be told apart from a lock held by another instance.
        string file = Path.Combine(_contentFolder, "file");
        File.WriteAllText(file, "");

        using var stage = new Stage(Platform.ForPlayer("Pelundi", file));

        Assert.False(stage.Platform.IsDataFolderInUse);
    }

    /// <summary>
    /// Opens a stage without booting the game. This alone decides whether the folder is in use, as
    /// the tests of IsDataFolderInUse never call Booting.Start. Callers must dispose the stage to
    /// release the folder.
    /// </summary>
    private Stage StartInstance() => new(Platform.ForPlayer("Pelundi", DataFolder));

    private void AssertStartsAndReports(string expectedText)
    {
        using var testStage = new TestStage(contentFolder: _contentFolder);
        testStage.StartProgram();

        Assert.Contains(testStage.LoggedErrors, fault => fault.Text.Contains(expectedText));
    }

    private void CopyContentWithout(string missingFile)
    {
        foreach (string file in Directory.EnumerateFiles(TestStage.GameContentFolder, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(_contentFolder, Path.GetRelativePath(TestStage.GameContentFolder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            // GetFullPath also turns the slashes of missingFile into the separators of the
            // platform; otherwise the paths would never match on Windows. A misspelled name leaves
            // nothing out, and the copy is then complete.
            if (copy != Path.GetFullPath(missingFile, _contentFolder)) File.Copy(file, copy);
        }
    }
}
