using System.Collections;

namespace engine.tests;

public sealed class StageTests
{
    [Fact]
    public void Component_lifecycle_callbacks_come_in_order()
    {
        using var quiet = new QuietStage();
        Stage stage = quiet.Stage;
        var diary = new Diary();
        SceneObject thing = stage.AddScene("room").Add("lamp");
        thing.IsActive = false;
        thing.Add(diary);
        stage.Step(0.02f);
        Assert.Empty(diary.Moments);

        thing.IsActive = true;
        stage.Step(0.02f);
        stage.Step(0.02f);
        thing.IsActive = false;
        thing.IsActive = true;
        thing.Destroy();
        stage.Step(0.02f);

        Assert.Equal(["create", "enable", "start", "update", "update", "disable", "enable", "update", "disable", "destroy"], diary.Moments);
    }

    [Fact]
    public void A_failing_component_is_logged_once_and_does_not_stop_the_others()
    {
        using var quiet = new QuietStage();
        Stage stage = quiet.Stage;
        Scene scene = stage.AddScene("room");
        scene.Add("broken").Add(new Diary { OnEachUpdate = () => throw new InvalidOperationException("no shoes") });
        Diary other = scene.Add("fine").Add(new Diary());

        quiet.Play(seconds: 1);

        Assert.Contains("no shoes", Assert.Single(quiet.Faults).Text);
        Assert.Equal(60, other.Moments.Count(moment => moment == "update"));
    }

    [Fact]
    public void Persistent_object_outlives_its_unloaded_scene()
    {
        using var quiet = new QuietStage();
        Stage stage = quiet.Stage;
        Scene home = stage.AddScene("home"), street = stage.AddScene("street");
        Diary left = home.Add("left").Add(new Diary()), kept = home.Add("kept").Add(new Diary());
        stage.Activate(home);

        kept.Object.Persist();
        home.Unload();

        Assert.True(left.IsDestroyed);
        Assert.False(kept.IsDestroyed);
        Assert.Same(street, stage.ActiveScene);
    }

    [Fact]
    public void A_child_moves_turns_and_grows_with_its_parent()
    {
        using var quiet = new QuietStage();
        Stage stage = quiet.Stage;
        SceneObject parent = stage.ActiveScene.Add("parent");
        SceneObject child = parent.AddChild("child");
        parent.LocalPosition = new(10, 0, 0);
        parent.LocalAngle = 90;
        parent.LocalScale = new(2, 2);
        child.LocalPosition = new(1, 0, 0);

        Assert.Equal(10, child.Position.X, 0.001f);
        Assert.Equal(2, child.Position.Y, 0.001f);

        child.Position = new(10, 4, 0);
        Assert.Equal(2, child.LocalPosition.X, 0.001f);
    }

    [Fact]
    public void Object_keeps_its_position_when_given_an_invalid_one()
    {
        using var quiet = new QuietStage();
        SceneObject parent = quiet.Add("parent"), child = parent.AddChild("child");
        child.Position = new(1, 2, 0);

        parent.LocalScale = default;
        child.Position = new(5, 5, 0);
        parent.LocalScale = new(1, 1);
        Assert.Throws<ArgumentException>(() => child.Position = new(float.NaN, 0, 0));

        Assert.Equal(new(1, 2, 0), child.Position);
    }

    [Theory]
    [InlineData(1 / 30f)]
    [InlineData(1 / 60f)]
    [InlineData(1 / 144f)]
    public void Fixed_steps_come_fifty_times_a_second_at_any_frame_rate(float frameSeconds)
    {
        using var quiet = new QuietStage();
        Stage stage = quiet.Stage;
        Diary diary = stage.ActiveScene.Add("walker").Add(new Diary());

        for (float played = 0; played < 2; played += frameSeconds) stage.Step(frameSeconds);

        Assert.InRange(diary.FixedUpdates, 99, 101);
    }

    [Fact]
    public void Awaited_code_continues_within_a_later_frame()
    {
        using var quiet = new QuietStage();
        Stage stage = quiet.Stage;
        var answer = new TaskCompletionSource<string>();
        string? heard = null;
        async void Ask() => heard = await answer.Task;
        stage.ActiveScene.Add("asker").Add(new Diary { OnFirstUpdate = Ask });
        stage.Step(0);

        answer.SetResult("yes");
        Assert.Null(heard);
        stage.Step(0);

        Assert.Equal("yes", heard);
    }

    [Fact]
    public void Component_starts_before_its_first_fixed_update()
    {
        using var quiet = new QuietStage();
        int fixedUpdatesAtStart = -1;
        Diary? diary = null;
        diary = quiet.Add("walker").Add(new Diary { OnFirstUpdate = () => fixedUpdatesAtStart = diary!.FixedUpdates });

        quiet.Step(0.1f);

        Assert.Equal(0, fixedUpdatesAtStart);
        Assert.Equal(5, diary.FixedUpdates);
    }

    [Theory]
    [InlineData(false, "create")]
    [InlineData(true, "create, enable, start, update")]    // hidden and shown again
    public void Component_may_deactivate_its_object_in_OnCreate(bool showsAgain, string moments)
    {
        using var quiet = new QuietStage();
        var diary = new Diary();
        diary.OnCreation = () =>
        {
            diary.Object.IsActive = false;
            diary.Object.IsActive = showsAgain;
        };

        quiet.Add("pop-up").Add(diary);
        quiet.Step();

        Assert.Equal(moments, string.Join(", ", diary.Moments));
    }

    [Fact]
    public void Component_destroyed_while_being_disabled_gets_its_callbacks_in_order()
    {
        using var quiet = new QuietStage();
        Diary diary = quiet.Add("lamp").Add(new Diary());
        IEnumerator Glow()
        {
            try
            {
                yield return null;
            }
            finally
            {
                diary.Object.DestroyNow();
            }
        }

        diary.Run(Glow());
        diary.IsEnabled = false;

        Assert.Equal(["create", "enable", "disable", "destroy"], diary.Moments);
    }

    [Fact]
    public void Object_being_destroyed_may_destroy_its_parent_and_scene()
    {
        using var quiet = new QuietStage();
        Scene room = quiet.Stage.AddScene("room");
        SceneObject family = room.Add("family"), child = family.AddChild("child");
        family.Add(new Diary { OnEnd = room.Unload });
        child.Add(new Diary { OnEnd = family.DestroyNow });
        Diary neighbour = room.Add("neighbour").Add(new Diary());

        child.DestroyNow();

        Assert.True(neighbour.IsDestroyed);
        Assert.Empty(room.Roots);
        Assert.Throws<ObjectDisposedException>(() => room.Add("ghost"));
    }

    private sealed class Diary : Component
    {
        public List<string> Moments { get; } = [];
        public int FixedUpdates { get; private set; }
        public Action? OnEachUpdate { get; init; }
        public Action? OnFirstUpdate { get; init; }
        public Action? OnCreation { get; set; }
        public Action? OnEnd { get; init; }

        protected override void OnCreate()
        {
            Moments.Add("create");
            OnCreation?.Invoke();
        }

        protected override void OnEnable() => Moments.Add("enable");
        protected override void OnDisable() => Moments.Add("disable");

        protected override void OnDestroy()
        {
            Moments.Add("destroy");
            OnEnd?.Invoke();
        }

        protected override void OnFixedUpdate() => FixedUpdates++;

        protected override void OnStart()
        {
            Moments.Add("start");
            OnFirstUpdate?.Invoke();
        }

        protected override void OnUpdate()
        {
            Moments.Add("update");
            OnEachUpdate?.Invoke();
        }
    }
}
