using System.Collections;
using System.Numerics;
using actor;
using core;
using item;
using minigame;
using player;

namespace journeys;

/// <summary>The fishing mini-game, from the tapped rod to the fish in the bag.</summary>
public sealed class FishingTests : IDisposable
{
    // How far ahead `Pull` estimates the position of the net, in frames.
    private const int FramesAhead = 15;

    private readonly Play _play = new Play(seed: 3).BeginGame();

    public FishingTests()
    {
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Joran Bambu"), ItemQuality.Biasa);
        _play.RideTo("Area 4");
    }

    public void Dispose() => _play.Dispose();

    private static int Experience => ((SkillSystem.SerializeData)SystemLocator.SkillSystem.Save()).fishing;
    private static int Energy => GLOBAL.Player.Energy;

    private IEnumerable<SceneObject> Roots => _play.Stage.Scenes.SelectMany(static scene => scene.Roots);

    private FishingArea Shore => Roots.Select(static root => root.Get<FishingArea>()).Single(static water => water is not null)!;

    private FishingMiniGame? Game =>
        Roots.Select(static root => root.Get<FishingMiniGame>()).FirstOrDefault(static game => game is not null);

    [Fact]
    public void Casts_yield_fish_and_junk_and_all_but_the_first_cost_energy()
    {
        int energy = Energy, casts = 0;
        for (; !Has(isFish: true) || !Has(isFish: false); casts++)
        {
            Assert.InRange(casts, 0, 20);
            Cast().Pull(until: static bar => bar.IsCaught || bar.IsLost); // strong fish escape the first rod
            if (Game!.Bar.IsCaught) _play.Tap("ok");
            _play.See<Widget>("phone");
        }
        int things = Things.Count();

        Cast().Pull(until: static bar => bar.IsLost, letEscape: true);
        _play.See<Widget>("phone");

        Assert.Equal((things, energy - 2 * casts, 2 * (casts + 1)), (Things.Count(), Energy, Experience)); // the first cast is free
    }

    [Fact]
    public void Rod_can_be_tapped_right_after_hint_at_distant_water()
    {
        GLOBAL.Player.Position = new Vector2(20, 5);
        _play.Wait(seconds: 0.1f);
        Shore.ShowFishingHint();
        Assert.StartsWith("Ketuk joranmu.", _play.Hear(), StringComparison.Ordinal);

        _play.Tap("bag1").WaitUntil(() => Game is not null);
    }

    [Fact]
    public void Hint_at_water_names_chest_with_rod_instead_of_shop()
    {
        InventorySystem hers = SystemLocator.InventorySystem;
        IItem rod = Things.Single();
        hers.RemoveItem(rod);
        hers.MomStorage.Add(rod);

        Shore.ShowFishingHint();
        Assert.Equal("Ikannya siap. Jorannya kutinggal di peti Ibu.", _play.Hear());
    }

    [Fact]
    public void Skill_and_best_rod_yield_better_quality_and_new_kinds_of_fish()
    {
        SystemLocator.SkillSystem.AddExp(SkillType.Fishing, 9000);
        ToolData first = (ToolData)Things.Single().Data;
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Joran Pusaka"), ItemQuality.Biasa);
        FishListContainer water = _play.Stage.Content.Get<FishListContainer>("Muara");
        bool isBetter = false, isLarger = false;
        for (int casts = 0; !isBetter || !isLarger; casts++)
        {
            Assert.InRange(casts, 0, 20);
            Cast("bag2").Pull(until: static bar => bar.IsCaught || bar.IsLost);
            if (Game!.Bar.IsCaught) _play.Tap("ok");
            _play.See<Widget>("phone");
            foreach (IItem prize in Things.Where(static thing => thing.Data is not ToolData).ToArray())
            {
                isBetter |= prize.Quality > ItemQuality.Biasa;
                isLarger |= !water.Gives(prize.Data, first);
                SystemLocator.InventorySystem.RemoveItem(prize); // fishing needs room in the bag
            }
        }
    }

    [Fact]
    public void Leaving_fishing_with_nearly_empty_bar_ends_it_only_once()
    {
        Cast().Pull(until: static bar => bar.CatchProgress < 0.02f, letEscape: true);
        _play.Strike(Key.Escape, Key.Escape).See<Widget>("phone");
        _play.Wait(seconds: 2);

        Assert.Equal((0, 1, false), (Experience, Things.Count(), GLOBAL.App.IsInFlow));
    }

    [Fact]
    public void Net_can_be_tried_during_instructions_without_turning_pages()
    {
        Cast()._play.Wait(seconds: 1);
        FishingBar bar = Game!.Bar;
        (float low, float fish, float progress) = (bar.HookMiddle, bar.FishPosition, bar.CatchProgress);
        for (int pages = 3; pages > 0; pages--)
        {
            _play.Strike(Key.Up); // moves neither the net nor the focus
            _play.Stage.Input.KeyDown(Key.Space);
            _play.Wait(seconds: 1);
            _play.Stage.Input.KeyUp(Key.Space);
            Assert.InRange(bar.HookMiddle, 0, low - 0.2f);
            _play.Wait(seconds: 5);
            Assert.Equal((low, fish, progress), (bar.HookMiddle, bar.FishPosition, bar.CatchProgress));

            Assert.True(_play.Has("next"));
            _play.Strike(Key.Enter).Wait(seconds: 0.5f);
        }
        Assert.False(_play.Has("next"));
    }

    [Fact]
    public void Fishing_pauses_while_quit_question_is_open()
    {
        Cast().Pull(until: static bar => bar.CatchProgress < 0.2f, letEscape: true);
        _play.AskMeanwhile(() => Game!.Bar.CatchProgress);
    }

    [Fact]
    public void Rod_dropped_on_distant_water_starts_fishing_unless_a_flow_is_running()
    {
        _play.RideTo("Area 1").WalkTo(new Vector2(21, 5.5f));
        GLOBAL.App.Play(Scene());
        _play.Drag("bag1", Water).Wait(seconds: 3);
        Assert.Null(Game);

        _play.Drag("bag1", Water).WaitUntil(() => Game is { IsBegun: true });
        _play.Strike(Key.Escape, Key.Escape).See<Widget>("phone");
        _play.Wait(seconds: 2).DoubleTap("bag1").WaitUntil(() => Game is { IsBegun: true });
        Assert.Single(Things);

        static IEnumerator Scene()
        {
            yield return Wait.Seconds(1);
        }
    }

    [Fact]
    public void Fishing_without_energy_shows_reason_and_returns_to_village()
    {
        Cast().Pull(until: static bar => bar.IsCaught || bar.IsLost);
        if (Game!.Bar.IsCaught) _play.Tap("ok");
        _play.See<Widget>("phone");
        GLOBAL.Player.Energy = 5;

        _play.Wait(seconds: 1).Tap("bag1").Tap("ok").See<Widget>("phone");

        Assert.Equal(5, Energy);
    }

    private static IEnumerable<IItem> Things => SystemLocator.InventorySystem.BagSlots.SelectMany(static slot => slot.Items);

    private Vector2 Water => Roots.Single(static thing => thing.Get<FishingArea>() is not null).Foot;

    private static bool Has(bool isFish) => Things.Any(thing =>
        thing.ItemType != ItemType.Tool && isFish == thing.ItemType is ItemType.IkanKecil or ItemType.SeafoodKecil);

    private FishingTests Cast(string rod = "bag1")
    {
        _play.Wait(seconds: 1).Tap(rod).WaitUntil(() => Game is { IsBegun: true });
        return this;
    }

    /// <summary>Keeps the net on the fish, or away from it, until the condition holds.</summary>
    private void Pull(Predicate<FishingBar> until, bool letEscape = false)
    {
        FishingBar bar = Game!.Bar;
        float before = bar.HookMiddle;
        _play.WaitUntil(() =>
        {
            float soon = bar.HookMiddle + (bar.HookMiddle - before) * FramesAhead;
            before = bar.HookMiddle;
            if (_play.Has("next")) ((Button)_play.Stage.Canvases.Find("next")!).Clicked!();
            if (letEscape ? bar.FishPosition > 0.5f : soon > bar.FishPosition) _play.Stage.Input.KeyDown(Key.Space);
            else _play.Stage.Input.KeyUp(Key.Space);
            return until(bar);
        });
        _play.Stage.Input.KeyUp(Key.Space);
    }
}
