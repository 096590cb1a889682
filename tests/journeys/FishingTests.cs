using System.Collections;
using System.Numerics;
using actor;
using core;
using item;
using minigame;
using player;
using static shared.ItemNames;

namespace journeys;

/// <summary>The fishing mini-game, from the tapped rod to the fish in the bag.</summary>
public sealed class FishingTests : IDisposable
{
    // How far ahead `Pull` estimates the position of the net, in frames.
    private const int FramesAhead = 15;

    private const int EnergyPerCast = 2, ExperiencePerCast = 2;

    private readonly GameDriver _driver = new GameDriver().BeginGame();

    public FishingTests()
    {
        _driver.AddToBag(BambooRod);
        _driver.FastTravelTo("Area 4");
    }

    public void Dispose() => _driver.Dispose();

    private static int Experience => ((SkillSystem.SerializeData)SystemLocator.SkillSystem.Save()).fishing;
    private static int Energy => GLOBAL.Player.Energy;

    private IEnumerable<SceneObject> Roots => _driver.Stage.Scenes.SelectMany(static scene => scene.Roots);

    private FishingArea FishingArea => Roots.Select(static root => root.Get<FishingArea>()).Single(static water => water is not null)!;

    private FishingMiniGame? Game =>
        Roots.Select(static root => root.Get<FishingMiniGame>()).FirstOrDefault(static game => game is not null);

    [Fact]
    public void Casts_yield_fish_and_junk()
    {
        for (int casts = 0; !HasCaught(isFish: true) || !HasCaught(isFish: false); casts++)
        {
            Assert.InRange(casts, 0, 20);
            TryToCatch();
        }
    }

    [Fact]
    public void All_casts_but_the_first_cost_energy_even_if_fish_escapes()
    {
        int initialEnergy = Energy;
        TryToCatch();
        Assert.Equal(initialEnergy, Energy);
        int itemCount = Items.Count();

        Cast();
        MoveNet(until: static bar => bar.IsLost, letEscape: true);
        _driver.WaitForVillage();

        Assert.Equal(itemCount, Items.Count());
        Assert.Equal(initialEnergy - EnergyPerCast, Energy);
        Assert.Equal(2 * ExperiencePerCast, Experience);
    }

    [Fact]
    public void Rod_can_be_tapped_right_after_hint_at_distant_water()
    {
        var farFromWater = new Vector2(20, 5);
        GLOBAL.Player.Position = farFromWater;
        _driver.Wait(seconds: 0.1f);
        FishingArea.ShowFishingHint();
        Assert.StartsWith("Ketuk joranmu.", _driver.ReadDialog(), StringComparison.Ordinal); // "Tap your rod."

        _driver.Tap(_driver.BarSlotOf(BambooRod)).WaitUntil(() => Game is not null);
    }

    [Fact]
    public void Hint_at_water_names_chest_with_rod_instead_of_shop()
    {
        InventorySystem inventory = SystemLocator.InventorySystem;
        IItem rod = Items.Single();
        inventory.RemoveItem(rod);
        inventory.MomStorage.Add(rod);

        FishingArea.ShowFishingHint();
        Assert.Equal("Ikannya siap. Jorannya kutinggal di peti Ibu.", _driver.ReadDialog()); // "... I've left my rod in Mum's chest."
    }

    [Fact]
    public void Skill_and_best_rod_yield_better_quality_and_new_kinds_of_fish()
    {
        SystemLocator.SkillSystem.AddExp(SkillType.Fishing, 9000);
        ToolData firstRod = (ToolData)Items.Single().Data;
        _driver.AddToBag(BestRod);
        FishListContainer water = _driver.Stage.Content.Get<FishListContainer>("Muara");
        bool isBetter = false, isNewKind = false;
        for (int casts = 0; !isBetter || !isNewKind; casts++)
        {
            Assert.InRange(casts, 0, 20);
            TryToCatch(BestRod);
            foreach (IItem caughtItem in Items.Where(static item => item.Data is not ToolData).ToArray())
            {
                isBetter |= caughtItem.Quality > ItemQuality.Biasa;
                isNewKind |= !water.CanCatch(caughtItem.Data, firstRod);
                SystemLocator.InventorySystem.RemoveItem(caughtItem); // fishing needs room in the bag
            }
        }
    }

    [Fact]
    public void Leaving_fishing_with_nearly_empty_bar_ends_it_only_once()
    {
        Cast();
        MoveNet(until: static bar => bar.CatchProgress < 0.02f, letEscape: true);
        _driver.PressKeys(Key.Escape, Key.Escape).WaitForVillage().Wait(seconds: 2); // a double press

        Assert.False(GLOBAL.App.IsInFlow);
        Assert.Equal(0, Experience);
        Assert.Single(Items); // only the rod
    }

    [Fact]
    public void Net_can_be_tried_during_instructions_without_turning_pages()
    {
        Cast();
        _driver.Wait(seconds: 1);
        FishingBar bar = Game!.Bar;
        (float Net, float Fish, float Progress) initialState = (bar.NetCenter, bar.FishPosition, bar.CatchProgress);
        for (int pages = 3; pages > 0; pages--)
        {
            _driver.PressKeys(Key.Up); // moves neither the net nor the focus
            _driver.HoldKey(Key.Space).Wait(seconds: 1).ReleaseKey(Key.Space);
            Assert.InRange(bar.NetCenter, 0, initialState.Net - 0.2f);

            // The released net returns, and the game hasn't gone on.
            _driver.Wait(seconds: 5);
            Assert.Equal(initialState, (bar.NetCenter, bar.FishPosition, bar.CatchProgress));
            Assert.True(_driver.CanUse("next"));

            _driver.PressKeys(Key.Enter).Wait(seconds: 0.5f); // turns the page
        }
        Assert.False(_driver.CanUse("next"));
    }

    [Fact]
    public void Fishing_pauses_while_quit_question_is_open()
    {
        Cast();
        MoveNet(until: static bar => bar.CatchProgress < 0.2f, letEscape: true);
        _driver.CheckQuitQuestionPauses(() => Game!.Bar.CatchProgress);
    }

    [Fact]
    public void Rod_dropped_on_distant_water_starts_fishing_unless_a_flow_is_running()
    {
        var awayFromPond = new Vector2(21, 5.5f);
        _driver.FastTravelTo("Area 1").WalkTo(awayFromPond);
        GLOBAL.App.Play(RunFlow());
        _driver.Drag(_driver.BarSlotOf(BambooRod), Water).Wait(seconds: 3);
        Assert.Null(Game);

        _driver.Drag(_driver.BarSlotOf(BambooRod), Water).WaitUntil(() => Game is { HasBegun: true });
        _driver.PressKeys(Key.Escape).WaitForVillage();
        _driver.Wait(seconds: 2).DoubleTap(_driver.BarSlotOf(BambooRod)).WaitUntil(() => Game is { HasBegun: true });
        Assert.Single(Items); // only the rod

        static IEnumerator RunFlow()
        {
            yield return Wait.Seconds(1);
        }
    }

    [Fact]
    public void Fishing_without_energy_shows_reason_and_returns_to_village()
    {
        TryToCatch(); // the first cast would be free
        GLOBAL.Player.Energy = 5;

        _driver.Wait(seconds: 1).Tap(_driver.BarSlotOf(BambooRod)).Tap("ok").WaitForVillage();

        Assert.Equal(5, Energy);
    }

    private static IEnumerable<IItem> Items => SystemLocator.InventorySystem.BagSlots.SelectMany(static slot => slot.Items);

    private Vector2 Water => Roots.Single(static sceneObject => sceneObject.Get<FishingArea>() is not null).Position2D;

    /// <summary>Whether there is a fish in the bag or, if <paramref name="isFish"/> is false, junk from the water.</summary>
    private static bool HasCaught(bool isFish) => isFish
        ? Items.Any(static item => item.ItemType is ItemType.IkanKecil or ItemType.SeafoodKecil)
        : Items.Any(static item => item.ItemType is not (ItemType.IkanKecil or ItemType.SeafoodKecil or ItemType.Tool));

    private void Cast(string rod = BambooRod) =>
        _driver.Wait(seconds: 1).Tap(_driver.BarSlotOf(rod)).WaitUntil(() => Game is { HasBegun: true });

    /// <summary>Casts the rod and keeps the net on the fish. Strong fish may still escape.</summary>
    private void TryToCatch(string rod = BambooRod)
    {
        Cast(rod);
        MoveNet(until: static bar => bar.IsCaught || bar.IsLost);
        if (Game!.Bar.IsCaught) _driver.Tap("ok");
        _driver.WaitForVillage();
    }

    /// <summary>Keeps the net on the fish, or away from it, until the condition holds.</summary>
    private void MoveNet(Predicate<FishingBar> until, bool letEscape = false)
    {
        FishingBar bar = Game!.Bar;
        float lastPosition = bar.NetCenter;
        _driver.WaitUntil(() =>
        {
            float predictedPosition = bar.NetCenter + (bar.NetCenter - lastPosition) * FramesAhead;
            lastPosition = bar.NetCenter;
            if (_driver.CanUse("next")) _driver.Tap("next"); // an explanation of the game
            if (letEscape ? bar.FishPosition > 0.5f : predictedPosition > bar.FishPosition) _driver.HoldKey(Key.Space);
            else _driver.ReleaseKey(Key.Space);
            return until(bar);
        });
        _driver.ReleaseKey(Key.Space);
    }
}
