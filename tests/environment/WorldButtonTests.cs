/*
 * Checks when a world button shows its sign and when a tap on it counts. The constructor builds a
 * bed with a touch shape and a button whose sign sits at (0, 3), and each click raises _taps. The
 * tests move a simulated pointer in world coordinates with PointAt or Tap, then read the opacity
 * of the sign or the number of taps.
 */
using System.Numerics;
using userInterface;

namespace environment.tests;

public sealed class WorldButtonTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    private readonly WorldButton _bed;
    private int _taps;

    public WorldButtonTests()
    {
        _input = new InputSimulator(_testStage);
        SceneObject bed = _testStage.Add("bed");
        bed.Add(new Sprite { TouchShape = new Shape.Box(2, 2) });
        _bed = bed.Add(new WorldButton(new UITheme(_testStage.Stage), "moon") { SignPosition = new Vector2(0, 3) });
        _bed.OnClick += () => _taps++;
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    private bool HasSign => ShowsSign(_bed.Object);

    [Fact]
    public void Sign_appears_if_pointed_at_or_if_the_player_character_is_near()
    {
        PointAt(6, 0);
        Assert.False(HasSign);
        PointAt(0, 0);
        Assert.True(HasSign);
        PointAt(6, 0);
        Assert.False(HasSign);

        // The pointer still rests at (6, 0), where the sign has just been hidden, so only the
        // player body four units from the bed can bring it back.
        SceneObject player = _testStage.Add("player");
        player.Position = new Vector3(4, 0, 0);
        player.Add(new Body(new Shape.Circle(0.25f)) { Layer = BodyLayers.Player });
        _testStage.Play(seconds: 0.5f);
        Assert.True(HasSign);
    }

    [Fact]
    public void Button_marked_as_seen_from_afar_always_shows_its_sign()
    {
        SceneObject stove = _testStage.Add("stove");
        stove.Add(new WorldButton(new UITheme(_testStage.Stage), "coin") { IsSeenFromAfar = true });
        PointAt(6, 0);
        Assert.True(ShowsSign(stove));
    }

    [Fact]
    public void Tap_on_object_or_sign_counts_only_while_the_button_is_enabled()
    {
        // The first tap hits the bed and the second its sign, while the third lands beside both,
        // so two of three count.
        Tap(0, 0);
        Tap(0, 3.5f);
        Tap(3, 0);
        Assert.Equal(2, _taps);

        _bed.IsEnabled = false;
        Tap(0, 0);
        Assert.Equal(2, _taps);
        Assert.False(HasSign);
    }

    private static bool ShowsSign(SceneObject usable)
    {
        // Single throws unless the button has added exactly one child. The sign stays in the
        // canvas while it is hidden, so only its opacity tells the state.
        WorldCanvas canvas = usable.Children.Single().Get<WorldCanvas>()!;
        Element sign = canvas.Children[0];
        return sign.Opacity > 0;
    }

    private void PointAt(float x, float y)
    {
        _input.PointAt(_testStage.Stage.World.View.ToPixels(new Vector2(x, y)));
        _testStage.Play(seconds: 0.5f); // until the sign has appeared or faded
    }

    private void Tap(float x, float y)
    {
        PointAt(x, y);
        _input.Press().Release();
    }
}
