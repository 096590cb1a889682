/*
 * Checks the themed parts of the UI: that the picture files named by the theme table exist, and
 * that the close button, coin counter, name plate and menu background behave on a running stage.
 * The constructor builds one theme and one canvas on a fresh stage, and tests put their widgets
 * into that canvas. Layout and animation advance only when a test calls Step or Play.
 */
using System.Numerics;
using actor;
using flows;
using screens;

namespace userInterface.tests;

public sealed class UIThemeTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly UITheme _theme;
    private readonly Canvas _screen;

    public UIThemeTests()
    {
        _theme = new UITheme(_testStage.Stage);
        _screen = _testStage.Add("screen").Add(new Canvas());
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void All_pictures_of_the_UI_theme_exist()
    {
        string folder = Path.Combine(_testStage.Stage.Platform.ContentFolder, "ui");
        UIThemeTable table = UIThemeTable.Read(File.ReadAllText(Path.Combine(folder, "kit.json")));

        // A piece needs one picture under its own key and one more per state, named key-state.
        IEnumerable<string> names = table.Pieces
            .SelectMany(picture => (string[])[picture.Key, .. picture.Value.States.Select(state => $"{picture.Key}-{state}")]);

        // The name is passed as the message, so a failure tells which picture is missing.
        Assert.All(names, name => Assert.True(File.Exists(Path.Combine(folder, name + ".svg")), name));
    }

    [Fact]
    public void Close_button_sits_on_the_corner_of_its_panel()
    {
        const float buttonSize = 96, overhang = 20;
        var close = new CloseButton(_theme, () => { });
        _screen.Children = [new PaperWindow(_theme, "Tas") { X = 100, Y = 100, Width = 800, Height = 600, Children = [close] }];
        _testStage.Step();

        // The right edge of the panel is at 100 + 800 = 900. The button reaches 20 beyond it and
        // 20 above the top, so its corner is at (824, 80).
        var expected = new Rect(900 + overhang - buttonSize, 100 - overhang, buttonSize, buttonSize);
        Assert.Equal(expected, close.BoundsIn(_screen.Root));
    }

    [Fact]
    public void Coin_counter_animates_to_the_new_amount()
    {
        var coins = new Chip(_theme, "coin");
        _screen.Children = [coins];
        _testStage.Step();

        coins.Amount = 1250;
        _testStage.Play(seconds: 0.2f);
        // After 0.2 seconds the number must still be on its way; after 0.5 in total it must have
        // arrived.
        Assert.NotEqual("1.250", coins.Text);

        _testStage.Play(seconds: 0.3f);
        Assert.Equal("1.250", coins.Text);
    }

    [Fact]
    public void Player_name_with_markup_is_shown_on_name_plate_as_typed()
    {
        var plate = new NamePlate(_theme, "<b>Ayu</b>", isPlayer: true);
        _screen.Children = [plate];

        // All 10 typed characters must count. If the tags were read as markup, only the 3 of the
        // name would be left.
        Assert.Equal("<b>Ayu</b>".Length, Assert.IsType<Label>(Assert.Single(plate.Children)).CharacterCount);
    }

    [Fact]
    public async Task Villagers_walk_behind_the_main_menu()
    {
        await _testStage.Stage.Content.AddKinds().Load();
        new MainMenuBackground(_testStage.Stage.ActiveScene, new PersonPictures(_testStage.Stage)).Build(cameraX: 950);
        // One step before reading the start position, so that the comparison covers only the walk
        // itself.
        _testStage.Step();
        SceneObject dinda = _testStage.Stage.ActiveScene.Roots.Single(sceneObject => sceneObject.Name == "dinda");
        Vector3 start = dinda.Position;

        _testStage.Play(seconds: 10);

        Assert.NotEqual(start, dinda.Position);
    }
}
