using System.Collections;
using System.Numerics;
using actor;
using core;
using item;
using minigame;
using player;

namespace journeys;

/// <summary>She goes to the water with a rod, and comes home with whatever has bitten.</summary>
public sealed class FishingTests : IDisposable
{
    // A practised hand does not wait until the net is there.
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
    public void A_fish_and_an_old_thing_come_home_with_her_and_one_escapes()
    {
        int energy = Energy, casts = 0;
        for (; !Has(isFish: true) || !Has(isFish: false); casts++)
        {
            Assert.InRange(casts, 0, 20);
            Cast().Pull(until: static bar => bar.IsCaught || bar.IsLost); // the strongest get away from her first rod
            if (Game!.Bar.IsCaught) _play.Tap("ok");
            _play.See<Widget>("phone");
        }
        int things = Things.Count();

        Cast().Pull(until: static bar => bar.IsLost, isKind: true);
        _play.See<Widget>("phone");

        Assert.Equal((things, energy - 2 * casts, 2 * (casts + 1)), (Things.Count(), Energy, Experience)); // the first cast is free
    }

    [Fact]
    public void Who_taps_the_water_from_afar_can_do_at_once_what_she_reads()
    {
        GLOBAL.Player.Position = new Vector2(20, 5);
        _play.Wait(seconds: 0.1f);
        Shore.ShowFishingHint();
        Assert.StartsWith("Ketuk joranmu.", _play.Hear(), StringComparison.Ordinal);

        _play.Tap("bag1").WaitUntil(() => Game is not null);
    }

    [Fact]
    public void Who_has_left_her_rod_at_home_is_not_sent_to_buy_another()
    {
        InventorySystem hers = SystemLocator.InventorySystem;
        IItem rod = Things.Single();
        hers.RemoveItem(rod);
        hers.MomStorage.Add(rod);

        Shore.ShowFishingHint();
        Assert.Equal("Ikannya siap. Jorannya kutinggal di peti Ibu.", _play.Hear());
    }

    [Fact]
    public void With_practice_and_the_best_rod_she_brings_home_what_she_never_got_at_first()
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
                SystemLocator.InventorySystem.RemoveItem(prize); // a full bag would keep her from the water
            }
        }
    }

    [Fact]
    public void Who_leaves_with_a_nearly_empty_bar_has_left_once_and_lost_nothing_but_the_fish()
    {
        Cast().Pull(until: static bar => bar.CatchProgress < 0.02f, isKind: true);
        _play.Strike(Key.Escape, Key.Escape).See<Widget>("phone");
        _play.Wait(seconds: 2);

        Assert.Equal((0, 1, false), (Experience, Things.Count(), GLOBAL.App.IsInFlow));
    }

    [Fact]
    public void While_she_reads_how_her_net_rises_it_does_and_no_page_turns()
    {
        Cast()._play.Wait(seconds: 1);
        FishingBar bar = Game!.Bar;
        (float low, float fish, float progress) = (bar.HookMiddle, bar.FishPosition, bar.CatchProgress);
        for (int pages = 3; pages > 0; pages--)
        {
            _play.Strike(Key.Up); // which does not rise by that, and leads to no other button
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
    public void No_fish_gets_away_while_she_is_asked_something()
    {
        Cast().Pull(until: static bar => bar.CatchProgress < 0.2f, isKind: true);
        _play.AskMeanwhile(() => Game!.Bar.CatchProgress);
    }

    [Fact]
    public void A_rod_that_she_drops_on_the_water_takes_her_there_unless_a_scene_begins()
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
    public void Too_tired_she_reads_why_and_goes_back()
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

    /// <summary>Keeps the net on whatever has bitten, or out of its way.</summary>
    private void Pull(Predicate<FishingBar> until, bool isKind = false)
    {
        FishingBar bar = Game!.Bar;
        float before = bar.HookMiddle;
        _play.WaitUntil(() =>
        {
            float soon = bar.HookMiddle + (bar.HookMiddle - before) * FramesAhead;
            before = bar.HookMiddle;
            if (_play.Has("next")) ((Button)_play.Stage.Canvases.Find("next")!).Clicked!();
            if (isKind ? bar.FishPosition > 0.5f : soon > bar.FishPosition) _play.Stage.Input.KeyDown(Key.Space);
            else _play.Stage.Input.KeyUp(Key.Space);
            return until(bar);
        });
        _play.Stage.Input.KeyUp(Key.Space);
    }
}
