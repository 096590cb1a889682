using System.Numerics;
using engine.tests;

namespace tovarine.util.tests;

public sealed class SceneObjectTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void OrNull_returns_null_for_a_destroyed_object()
    {
        SceneObject lamp = _testStage.Add("lamp");
        Assert.Same(lamp, lamp.OrNull());

        lamp.DestroyNow();

        Assert.Null(lamp.OrNull());
    }

    [Theory]
    [InlineData(false, "moth moon, moth sun")]    // after the frame, the last one first
    [InlineData(true, "moth sun, moth moon")]
    public void Children_are_destroyed_at_once_or_after_the_frame(bool isImmediate, string expected)
    {
        List<string> events = [];
        SceneObject lamp = _testStage.Add("lamp");
        foreach (string name in (string[])["sun", "moon"]) lamp.AddChild($"moth {name}").Add(new Moth(events));
        _testStage.Step();

        if (isImmediate) lamp.DestroyChildrenNow();
        else lamp.DestroyChildren();
        Assert.Equal(isImmediate ? 2 : 0, events.Count);
        _testStage.Step();

        Assert.Equal(expected, string.Join(", ", events));
    }

    [Fact]
    public void SetPosition2D_keeps_the_depth()
    {
        SceneObject lamp = _testStage.Add("lamp"), wall = _testStage.Add("wall");
        (lamp.Position, wall.Position) = (new Vector3(1, 2, 3), new Vector3(7, 8, 9));

        lamp.SetPosition2D(wall);
        Assert.Equal(new Vector3(7, 8, 3), lamp.Position);
        lamp.SetPosition2D(new Vector2(4, 5));
        Assert.Equal(new Vector3(4, 5, 3), lamp.Position);
    }

    private sealed class Moth(List<string> events) : Component
    {
        protected override void OnDestroy() => events.Add(Object.Name);
    }
}
