using System.Numerics;
using actor;
using core;
using cutscene;
using pawn;
using static shared.ItemNames;

namespace journeys;

/// <summary>The first minutes of the story, played from the main menu on.</summary>
public sealed class FirstCutscenesTests : IDisposable
{
    private const int ApplesFromMother = 3;

    private readonly GameDriver _driver = new();

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    /// <summary>Whether the cutscene waits for the player to do something.</summary>
    private bool HasTask => _driver.Stage.Canvases.Find("task") is not null;

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void New_game_plays_first_three_cutscenes_with_their_tasks()
    {
        PlayUntilGooseTask();
        while (HasTask) CutsceneTasks.SneakPastEni(_driver);
        _driver.ContinueUntil(() => _driver.IsInVillage);

        IEnumerable<CutsceneGraph> completed = _driver.Stage.Content.All<CutsceneGraph>().Where(Cutscenes.IsComplete);
        Assert.Equal(
            "Pulang, Pagi Pertama, Soang Penjaga", string.Join(", ", completed.Where(static cutscene => cutscene.Script is not null)));
        Assert.Equal(ApplesFromMother - 1, _driver.CountInBag(Apple)); // the goose has taken one
    }

    [Fact]
    public void Only_bag_can_be_used_while_mother_asks_to_open_it()
    {
        PlayUntilBagTask();
        Vector2 bedside = GLOBAL.Player.Position;
        _driver.HoldKey(Key.A).Wait(seconds: 1).ReleaseKey(Key.A);
        Assert.Equal(bedside, GLOBAL.Player.Position);

        _driver.Tap("openBag");
        Assert.False(HasTask); // the banner would cover the button that closes the bag
    }

    [Fact]
    public void First_morning_ends_with_apples_and_first_step_instead_of_advertising()
    {
        PlayUntilBagTask();
        CompleteBagTask();
        _driver.Wait(seconds: 0.6f); // the first step is updated every half second

        Assert.Equal(ApplesFromMother, _driver.CountInBag(Apple));
        Assert.NotNull(_driver.Stage.Canvases.Find("firstStep"));
        Assert.Null(_driver.Stage.Canvases.Find("banner"));
    }

    [Fact]
    public void Goose_sends_player_character_back_who_walks_on_while_it_looks()
    {
        PlayUntilGooseTask();
        Vector2 start = GLOBAL.Player.Position;
        _driver.TapWorld(start + new Vector2(11, 0)).WaitUntil(() => GLOBAL.Player.Position.X > start.X + 3);

        _driver.WaitUntil(() => GLOBAL.Player.Position.X < start.X + 0.1f);
        Assert.True(HasTask);
    }

    [Fact]
    public void Player_character_coming_from_bed_is_not_hidden_by_tower_of_chairs()
    {
        PlayUntilFirstTask();
        ILocomotion ibu = Ibu, player = GLOBAL.Player.Locomotion!;
        _driver.TapWorld(ibu.Position + new Vector2(6, -4)).WaitUntil(() => player.Position.X > ibu.Position.X + 5);

        _driver.TapWorld(ibu.Position + new Vector2(1.5f, -1)).WaitUntil(() => !HasTask).Wait(seconds: 4);

        Assert.InRange(player.Position.X, ibu.Position.X - 5, ibu.Position.X - 2);
    }

    private static ILocomotion Ibu
    {
        get
        {
            Assert.True(Cutscenes.PawnRegistry.TryGet("6", out CutscenePawn? ibu));
            return ibu.Locomotion;
        }
    }

    /// <summary>Begins a new game, and plays until the player has to walk to the mother, between towers of chairs.</summary>
    private void PlayUntilFirstTask()
    {
        _driver.EnableCutscenes().Tap("newGame").Type("Ayu").Tap("ok");
        ContinueUntilTaskOf("Pulang");
    }

    /// <summary>Plays until the next morning, when the player has to open the bag.</summary>
    private void PlayUntilBagTask()
    {
        PlayUntilFirstTask();
        CutsceneTasks.WalkToIbu(_driver);
        _driver.ContinueUntil(() => !HasTask);
        ContinueUntilTaskOf("Pagi Pertama");
    }

    private void CompleteBagTask() => _driver.Tap("openBag").Tap("close").ContinueUntil(() => _driver.IsInVillage);

    /// <summary>Plays until the player has to get past the goose in the street.</summary>
    private void PlayUntilGooseTask()
    {
        PlayUntilBagTask();
        CompleteBagTask();
        _driver.GoTo("Area 1");
        ContinueUntilTaskOf("Soang Penjaga");
    }

    private void ContinueUntilTaskOf(string cutscene)
    {
        _driver.ContinueUntil(() => HasTask);
        Assert.Equal(cutscene, Cutscenes.Playback?.Cutscene.name);
    }
}
