/*
 * Checks helpers for scene objects: a null test for destroyed ones, the removal of children and
 * moves within the plane. `Moth` components record the removal by writing the name of their object
 * into `_destroyed`, so the tests can compare the order.
 */
using System.Numerics;

namespace tovarine.util.tests;

public sealed class SceneObjectTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly List<string> _destroyed = [];

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void OrNull_returns_null_for_a_destroyed_object()
    {
        SceneObject lamp = _testStage.Add("lamp");
        Assert.Same(lamp, lamp.OrNull());

        lamp.DestroyNow();

        // The variable still refers to the object, so a plain null check would not notice its
        // destruction.
        Assert.Null(lamp.OrNull());
    }

    [Fact]
    public void DestroyChildren_destroys_the_last_child_first_after_the_frame()
    {
        SceneObject lamp = AddLampWithMoths();

        lamp.DestroyChildren();
        // The children live on until the frame is over, so code after the call can still meet
        // them.
        Assert.Empty(_destroyed);
        _testStage.Step();

        Assert.Equal(["moth 2", "moth 1"], _destroyed);
    }

    [Fact]
    public void DestroyChildrenNow_destroys_the_first_child_first()
    {
        AddLampWithMoths().DestroyChildrenNow();

        // Needs no step, and the order is the reverse of that of `DestroyChildren`.
        Assert.Equal(["moth 1", "moth 2"], _destroyed);
    }

    [Fact]
    public void SetPosition2D_keeps_the_depth()
    {
        SceneObject lamp = _testStage.Add("lamp"), wall = _testStage.Add("wall");
        lamp.Position = new Vector3(1, 2, 3);
        wall.Position = new Vector3(7, 8, 9);

        // Takes x and y from the wall, but the lamp keeps its own z of 3 instead of 9.
        lamp.SetPosition2D(wall);
        Assert.Equal(new Vector3(7, 8, 3), lamp.Position);
        lamp.SetPosition2D(new Vector2(4, 5));
        Assert.Equal(new Vector3(4, 5, 3), lamp.Position);
    }

    private SceneObject AddLampWithMoths()
    {
        SceneObject lamp = _testStage.Add("lamp");
        lamp.AddChild("moth 1").Add(new Moth(_destroyed));
        lamp.AddChild("moth 2").Add(new Moth(_destroyed));
        _testStage.Step();
        return lamp;
    }

    /// <summary>
    /// Shares the list of the test, and relies on the name of its object still being readable in
    /// `OnDestroy`.
    /// </summary>
    private sealed class Moth(List<string> events) : Component
    {
        protected override void OnDestroy() => events.Add(Object.Name);
    }
}
