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
    private readonly GameDriver _driver = new(seed: 3);

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    /// <summary>Whether the cutscene waits for the player to do something.</summary>
    private bool HasTask => _driver.Stage.Canvases.Find("task") is not null;

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void New_game_plays_first_three_cutscenes_with_their_tasks()
    {
        _driver.EnableCutscenes().Tap("newGame").Type("Ayu").Tap("ok").ContinueUntil(() => HasTask);
        Assert.Equal("Pulang", Cutscenes.Playback?.Cutscene.name);
        CutsceneTasks.WalkToIbu(_driver);

        _driver.ContinueUntil(() => !HasTask).ContinueUntil(() => HasTask);
        Assert.Equal("Pagi Pertama", Cutscenes.Playback?.Cutscene.name);
        Vector2 bedside = GLOBAL.Player.Position;
        _driver.Stage.Input.KeyDown(Key.A);
        _driver.Wait(seconds: 1).Stage.Input.KeyUp(Key.A);
        Assert.Equal(bedside, GLOBAL.Player.Position); // only the bag can be used
        _driver.Tap("openBag");
        // The task would cover the button that closes the bag.
        Assert.False(HasTask);
        _driver.Tap("close").ContinueUntil(() => _driver.IsInVillage);
        Assert.Equal(3, _driver.CountInBag(Apple));
        _driver.Wait(seconds: 0.6f);
        Assert.Null(_driver.Stage.Canvases.Find("banner")); // no advertising beside the first step
        Assert.NotNull(_driver.Stage.Canvases.Find("firstStep"));

        _driver.GoTo("Area 1").ContinueUntil(() => HasTask);
        WalkPastEniWithoutStopping();
        while (HasTask) CutsceneTasks.SneakPastEni(_driver);
        _driver.ContinueUntil(() => _driver.IsInVillage);
        Assert.Equal(2, _driver.CountInBag(Apple));
        IEnumerable<CutsceneGraph> completed = _driver.Stage.Content.All<CutsceneGraph>().Where(Cutscenes.IsComplete);
        Assert.Equal(
            "Pulang, Pagi Pertama, Soang Penjaga", string.Join(", ", completed.Where(static cutscene => cutscene.Script is not null)));
    }

    [Fact]
    public void Player_character_coming_from_bed_is_not_hidden_by_tower_of_chairs()
    {
        _driver.EnableCutscenes().Tap("newGame").Type("Ayu").Tap("ok").ContinueUntil(() => HasTask);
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

    /// <summary>Fails the task once: the goose notices the player character, who has to start again.</summary>
    private void WalkPastEniWithoutStopping()
    {
        Vector2 start = GLOBAL.Player.Position;
        _driver.TapWorld(start + new Vector2(11, 0)).WaitUntil(() => GLOBAL.Player.Position.X > start.X + 3);
        _driver.WaitUntil(() => GLOBAL.Player.Position.X < start.X + 0.1f);
    }
}
