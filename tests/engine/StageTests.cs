/*
 * Checks how a stage runs its components, scenes, transforms, fixed steps and awaited code. Each
 * test creates and disposes a stage of its own, so no state is shared. Tests of callbacks attach a
 * LifecycleRecorder, which notes what the stage calls and can run an action from within a
 * callback. That is how they destroy, hide or fail objects at awkward moments. Changes to an
 * object act at once, except Destroy, which waits for the next frame.
 */
using System.Collections;

namespace engine.tests;

public sealed class StageTests
{
    [Fact]
    public void Component_lifecycle_callbacks_come_in_order()
    {
        using var testStage = new TestStage();
        LifecycleRecorder recorder = testStage.Add("lamp").Add(new LifecycleRecorder());

        // "create" and "enable" have already come from Add; the first frame brings "start" before
        // its "update".
        testStage.Step();
        testStage.Step();
        recorder.Object.IsActive = false;
        recorder.Object.IsActive = true;
        // Destroy is deferred: the object still gets the "update" of the next frame before
        // "disable" and "destroy". Being enabled again brings no second "start".
        recorder.Object.Destroy();
        testStage.Step();

        Assert.Equal(["create", "enable", "start", "update", "update", "disable", "enable", "update", "disable", "destroy"],
            recorder.Events);
    }

    [Fact]
    public void Component_of_an_inactive_object_gets_no_callbacks()
    {
        using var testStage = new TestStage();
        SceneObject lamp = testStage.Add("lamp");
        lamp.IsActive = false;
        // Not even "create" comes while the object is inactive.
        LifecycleRecorder recorder = lamp.Add(new LifecycleRecorder());

        testStage.Step();

        Assert.Empty(recorder.Events);
    }

    [Fact]
    public void A_failing_component_is_logged_once_and_does_not_stop_the_others()
    {
        using var testStage = new TestStage();
        // Throws in every frame, 60 times in the second played, but may be logged just once. The
        // other component must still get all its 60 updates.
        testStage.Add("broken").Add(new LifecycleRecorder { OnEachUpdate = () => throw new InvalidOperationException("no shoes") });
        LifecycleRecorder other = testStage.Add("fine").Add(new LifecycleRecorder());

        testStage.Play(seconds: 1);

        Assert.Contains("no shoes", Assert.Single(testStage.LoggedErrors).Text);
        Assert.Equal(60, other.Events.Count(name => name == "update"));
    }

    [Fact]
    public void Persistent_object_outlives_its_unloaded_scene()
    {
        using var testStage = new TestStage();
        Scene home = testStage.Stage.AddScene("home");
        LifecycleRecorder unloaded = home.Add("unloaded").Add(new LifecycleRecorder());
        LifecycleRecorder persistent = home.Add("persistent").Add(new LifecycleRecorder());

        persistent.Object.Persist();
        // Unload destroys the scene's objects before it returns, so no frame is needed. The
        // persistent object must have left the scene by then.
        home.Unload();

        Assert.True(unloaded.IsDestroyed);
        Assert.False(persistent.IsDestroyed);
    }

    [Fact]
    public void Remaining_scene_becomes_active_when_the_active_one_is_unloaded()
    {
        using var testStage = new TestStage();
        Scene home = testStage.Stage.AddScene("home"), street = testStage.Stage.AddScene("street");
        testStage.Stage.Activate(home);

        home.Unload();

        Assert.Same(street, testStage.Stage.ActiveScene);
    }

    [Fact]
    public void A_child_moves_turns_and_grows_with_its_parent()
    {
        using var testStage = new TestStage();
        Stage stage = testStage.Stage;
        SceneObject parent = stage.ActiveScene.Add("parent");
        SceneObject child = parent.AddChild("child");
        parent.LocalPosition = new(10, 0, 0);
        parent.LocalAngle = 90;
        parent.LocalScale = new(2, 2);
        child.LocalPosition = new(1, 0, 0);

        // The child is 1 to the right of its parent, which doubles that and turns it upwards.
        Assert.Equal(10, child.Position.X, 0.001f);
        Assert.Equal(2, child.Position.Y, 0.001f);

        // The way back: (10, 4) is (0, 4) from the parent, (4, 0) when turned back by 90 degrees,
        // and (2, 0) when divided by the scale of 2.
        child.Position = new(10, 4, 0);
        Assert.Equal(2, child.LocalPosition.X, 0.001f);
    }

    [Fact]
    public void Object_refuses_a_position_that_is_not_a_number()
    {
        using var testStage = new TestStage();
        SceneObject sceneObject = testStage.Add("walker");
        sceneObject.Position = new(1, 2, 0);

        // The check must come before anything is stored, or the object would be left with a broken
        // position after the exception.
        Assert.Throws<ArgumentException>(() => sceneObject.Position = new(float.NaN, 0, 0));

        Assert.Equal(new(1, 2, 0), sceneObject.Position);
    }

    [Fact]
    public void Child_of_an_object_scaled_to_zero_keeps_its_local_position()
    {
        using var testStage = new TestStage();
        SceneObject parent = testStage.Add("parent"), child = parent.AddChild("child");
        child.LocalPosition = new(1, 2, 0);

        // A scale of zero maps all local positions to the parent's own, so it can't be inverted.
        // Setting the child's position must then leave the local one alone instead of storing
        // infinities.
        parent.LocalScale = default;
        child.Position = new(5, 5, 0); // no local position leads there

        Assert.Equal(new(1, 2, 0), child.LocalPosition);
    }

    [Theory]
    [InlineData(1 / 30f)]
    [InlineData(1 / 60f)]
    [InlineData(1 / 144f)]
    public void Fixed_steps_come_fifty_times_a_second_at_any_frame_rate(float frameSeconds)
    {
        using var testStage = new TestStage();
        Stage stage = testStage.Stage;
        LifecycleRecorder recorder = stage.ActiveScene.Add("walker").Add(new LifecycleRecorder());

        // A fixed step lasts 0.02 seconds. A frame of 1/30 second is worth 1.67 steps and one of
        // 1/144 about 0.35, so the stage must carry the remainder over. Rounding in the sum may
        // add a frame, hence the tolerance of one step.
        for (float played = 0; played < 2; played += frameSeconds) stage.Step(frameSeconds);

        Assert.InRange(recorder.FixedUpdates, 99, 101); // in two seconds
    }

    [Fact]
    public void Awaited_code_continues_within_a_later_frame()
    {
        using var testStage = new TestStage();
        Stage stage = testStage.Stage;
        var answer = new TaskCompletionSource<string>();
        string? received = null;
        async void Ask() => received = await answer.Task;
        stage.ActiveScene.Add("asker").Add(new LifecycleRecorder { OnStarted = Ask });
        // A frame without any duration still starts components, and so runs Ask up to its await.
        stage.Step(0);

        // The continuation must not run inside SetResult but wait for the stage's next frame, so
        // that game code is not entered in the middle of other work.
        answer.SetResult("yes");
        Assert.Null(received);
        stage.Step(0);

        Assert.Equal("yes", received);
    }

    [Fact]
    public void Component_starts_before_its_first_fixed_update()
    {
        using var testStage = new TestStage();
        // Stays at -1 if OnStart is never called, which tells that case from a start at zero fixed
        // updates.
        int fixedUpdatesAtStart = -1;
        LifecycleRecorder? recorder = null;
        recorder = testStage.Add("walker").Add(new LifecycleRecorder { OnStarted = () => fixedUpdatesAtStart = recorder!.FixedUpdates });

        // 0.1 seconds hold five fixed steps of 0.02, all in the component's first frame. The
        // action reads recorder only now, long after the assignment above.
        testStage.Step(0.1f);

        Assert.Equal(0, fixedUpdatesAtStart);
        Assert.Equal(5, recorder.FixedUpdates);
    }

    [Theory]
    [InlineData(false, "create")]
    [InlineData(true, "create, enable, start, update")]
    public void Component_may_deactivate_its_object_in_OnCreate(bool isShownAgain, string events)
    {
        using var testStage = new TestStage();
        var recorder = new LifecycleRecorder();
        // Set after construction because the action refers to the recorder itself. When the object
        // is hidden and shown again within OnCreate, neither a "disable" nor a second "enable" may
        // appear.
        recorder.OnCreated = () =>
        {
            recorder.Object.IsActive = false;
            recorder.Object.IsActive = isShownAgain;
        };

        testStage.Add("pop-up").Add(recorder);
        testStage.Step();

        Assert.Equal(events, string.Join(", ", recorder.Events));
    }

    [Fact]
    public void Component_destroyed_while_being_disabled_gets_its_callbacks_in_order()
    {
        using var testStage = new TestStage();
        LifecycleRecorder recorder = testStage.Add("lamp").Add(new LifecycleRecorder());
        IEnumerator Glow()
        {
            try
            {
                yield return null;
            }
            finally
            {
                recorder.Object.DestroyNow();
            }
        }

        // Run must advance the routine to its yield at once: C# executes the finally block of an
        // iterator being disposed only if the try block was entered.
        recorder.Run(Glow());
        // Disabling ends the routine, whose finally block destroys the object while it is still
        // being disabled. "destroy" must nevertheless follow "disable", and neither may come
        // twice. There is no "start", as no frame is played.
        recorder.IsEnabled = false;

        Assert.Equal(["create", "enable", "disable", "destroy"], recorder.Events);
    }

    [Fact]
    public void Object_being_destroyed_may_destroy_its_parent_and_scene()
    {
        using var testStage = new TestStage();
        Scene room = testStage.Stage.AddScene("room");
        SceneObject family = room.Add("family"), child = family.AddChild("child");
        family.Add(new LifecycleRecorder { OnDestroyed = room.Unload });
        child.Add(new LifecycleRecorder { OnDestroyed = family.DestroyNow });
        LifecycleRecorder neighbor = room.Add("neighbor").Add(new LifecycleRecorder());

        // One call sets off a nested chain: the child's OnDestroyed destroys the family, whose
        // OnDestroyed unloads the room, which destroys the neighbor. All of it has to be finished
        // when the outer call returns.
        child.DestroyNow();

        Assert.True(neighbor.IsDestroyed);
        Assert.Empty(room.Roots);
        Assert.Throws<ObjectDisposedException>(() => room.Add("ghost"));
    }

    /// <summary>
    /// Notes each callback before it runs the action belonging to it, so the order in Events stays
    /// right even if the action throws or causes further callbacks.
    /// </summary>
    private sealed class LifecycleRecorder : Component
    {
        public List<string> Events { get; } = [];
        /// <summary>
        /// Counted apart from Events, because the number of fixed updates in a frame depends on the
        /// frame's length and would upset the exact lists.
        /// </summary>
        public int FixedUpdates { get; private set; }
        public Action? OnEachUpdate { get; init; }
        public Action? OnStarted { get; init; }
        public Action? OnCreated { get; set; }
        public Action? OnDestroyed { get; init; }

        protected override void OnCreate()
        {
            Events.Add("create");
            OnCreated?.Invoke();
        }

        protected override void OnEnable() => Events.Add("enable");
        protected override void OnDisable() => Events.Add("disable");

        protected override void OnDestroy()
        {
            Events.Add("destroy");
            OnDestroyed?.Invoke();
        }

        protected override void OnFixedUpdate() => FixedUpdates++;

        protected override void OnStart()
        {
            Events.Add("start");
            OnStarted?.Invoke();
        }

        protected override void OnUpdate()
        {
            Events.Add("update");
            OnEachUpdate?.Invoke();
        }
    }
}
