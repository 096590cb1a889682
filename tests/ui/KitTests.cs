using System.Numerics;
using actor;
using engine.tests;
using flows;
using screens;

namespace userInterface.tests;

public sealed class KitTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Kit _kit;
    private readonly Canvas _screen;

    public KitTests()
    {
        _kit = new Kit(_quiet.Stage);
        _screen = _quiet.Add("screen").Add(new Canvas());
    }

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void Every_piece_of_the_table_has_its_pictures()
    {
        string folder = Path.Combine(_quiet.Stage.Machine.ContentFolder, "ui");
        KitTable table = KitTable.Read(File.ReadAllText(Path.Combine(folder, "kit.json")));

        IEnumerable<string> names = table.Pieces
            .SelectMany(piece => (string[])[piece.Key, .. piece.Value.States.Select(state => $"{piece.Key}-{state}")]);

        Assert.All(names, name => Assert.True(File.Exists(Path.Combine(folder, name + ".svg")), name));
    }

    [Fact]
    public void The_close_button_hangs_on_the_corner_of_its_panel()
    {
        var close = new CloseButton(_kit, () => { });
        _screen.Children = [new Panel(_kit, "Tas") { X = 100, Y = 100, Width = 800, Height = 600, Children = [close] }];
        _quiet.Step();

        Assert.Equal(new Rect(900 - 76, 100 - 20, 96, 96), close.SeenFrom(_screen.Root));
    }

    [Fact]
    public void Coins_run_to_their_new_number()
    {
        var coins = new Chip(_kit, "coin");
        _screen.Children = [coins];
        _quiet.Step();

        coins.Amount = 1250;
        _quiet.Play(seconds: 0.2f);
        Assert.NotEqual("1.250", coins.Text);

        _quiet.Play(seconds: 0.3f);
        Assert.Equal("1.250", coins.Text);
    }

    [Fact]
    public void Her_name_is_shown_as_she_typed_it()
    {
        var plate = new NamePlate(_kit, "<b>Ayu</b>", isPlayer: true);
        _screen.Children = [plate];

        Assert.Equal("<b>Ayu</b>".Length, Assert.IsType<Label>(Assert.Single(plate.Children)).LetterCount);
    }

    [Fact]
    public async Task The_lane_behind_the_menu_is_alive()
    {
        await _quiet.Stage.Content.AddKinds().Load();
        new Lane(_quiet.Stage.ActiveScene, new People(_quiet.Stage)).Build(950);
        _quiet.Step();
        SceneObject dinda = _quiet.Stage.ActiveScene.Roots.Single(thing => thing.Name == "dinda");
        Vector3 start = dinda.Position;

        _quiet.Play(seconds: 10);

        Assert.NotEqual(start, dinda.Position);
    }
}
