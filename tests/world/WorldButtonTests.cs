/*
 * Checks when a WorldButton shows its sign and counts taps, using a bed at the origin with the
 * sign 3 units above it. A simulated hand points and presses, and the stage plays on in between so
 * that the button can react.
 */
using System.Numerics;
using engine.tests;
using userInterface;

namespace environment.tests;

public sealed class WorldButtonTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Hand _hand;
    private readonly WorldButton _bed;
    private int _taps;

    public WorldButtonTests()
    {
        _hand = new Hand(_quiet);
        SceneObject bed = _quiet.Add("bed");
        bed.Add(new Sprite { TouchShape = new Shape.Box(2, 2) });
        _bed = bed.Add(new WorldButton(new Kit(_quiet.Stage), "moon") { SignPlace = new Vector2(0, 3) });
        _bed.OnClick += () => _taps++;
    }

    public void Dispose() => _quiet.EndWell();

    /// <summary>
    /// The sign object exists even while hidden, so its opacity decides. Single also makes sure
    /// that the button adds just one child.
    /// </summary>
    private bool HasSign => _bed.Object.Children.Single().Get<WorldCanvas>()!.Children[0].Opacity > 0;

    [Fact]
    public void Its_sign_is_seen_where_it_is_pointed_at_and_by_whoever_is_near()
    {
        PointAt(6, 0);
        Assert.False(HasSign);
        PointAt(0, 0);
        Assert.True(HasSign);
        PointAt(6, 0);
        Assert.False(HasSign);

        // The hand still points away at (6, 0), so the sign can now come only from the player's
        // body 4 units from the bed.
        SceneObject she = _quiet.Add("she");
        she.Position = new Vector3(4, 0, 0);
        she.Add(new Body(new Shape.Circle(0.25f)) { Layer = BodyLayers.Player });
        _quiet.Play(seconds: 0.5f);
        Assert.True(HasSign);
    }

    [Fact]
    public void What_she_is_told_to_use_has_its_sign_from_the_beginning()
    {
        SceneObject stove = _quiet.Add("stove");
        stove.Add(new WorldButton(new Kit(_quiet.Stage), "coin") { IsSeenFromAfar = true });
        PointAt(6, 0);
        Assert.True(stove.Children.Single().Get<WorldCanvas>()!.Children[0].Opacity > 0);
    }

    [Fact]
    public void A_tap_on_the_thing_or_on_its_sign_counts_while_it_can_be_used()
    {
        Tap(0, 0);
        // Half a unit above the sign's place, so this hits the sign and not the bed. The next tap
        // hits neither, which leaves two.
        Tap(0, 3.5f);
        Tap(3, 0);
        Assert.Equal(2, _taps);

        _bed.IsEnabled = false;
        Tap(0, 0);
        // The hand still rests on the bed, where an enabled button would show its sign.
        Assert.Equal((2, false), (_taps, HasSign));
    }

    private void PointAt(float x, float y)
    {
        // The hand works in pixels, so the world point is converted through the current view.
        _hand.PointAt(_quiet.Stage.World.View.ToPixels(new Vector2(x, y)));
        _quiet.Play(seconds: 0.5f);
    }

    private void Tap(float x, float y)
    {
        PointAt(x, y);
        _hand.Press().Release();
    }
}
