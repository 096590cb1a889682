using System.Numerics;
using actor;
using core;
using cutscene;
using item;
using pawn;

namespace journeys;

/// <summary>The first minutes of the story, played from the main menu on.</summary>
public sealed class OpeningTests : IDisposable
{
    private readonly Play _play = new(seed: 3);

    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;

    /// <summary>Whether the cutscene waits for the player to do something.</summary>
    private bool HasTask => _play.Stage.Canvases.Find("task") is not null;

    public void Dispose() => _play.Dispose();

    [Fact]
    public void New_game_plays_first_three_cutscenes_with_their_tasks()
    {
        _play.WithStory().Tap("newGame").Type("Ayu").Tap("ok").ReadUntil(() => HasTask);
        Assert.Equal("Pulang", Scenes.Playback?.Scene.name);
        FindIbu();

        _play.ReadUntil(() => !HasTask).ReadUntil(() => HasTask);
        Assert.Equal("Pagi Pertama", Scenes.Playback?.Scene.name);
        Vector2 bedside = GLOBAL.Player.Position;
        _play.Stage.Input.KeyDown(Key.A);
        _play.Wait(seconds: 1).Stage.Input.KeyUp(Key.A);
        Assert.Equal(bedside, GLOBAL.Player.Position); // only the bag can be used
        _play.Tap("openBag");
        // The task would cover the button that closes the bag.
        Assert.False(HasTask);
        _play.Tap("close").ReadUntil(() => _play.Has("phone"));
        Assert.Equal(3, Apples);
        Assert.Null(_play.Wait(seconds: 0.6f).Stage.Canvases.Find("banner")); // no advertising beside the first step
        Assert.NotNull(_play.Stage.Canvases.Find("firstStep"));

        _play.GoTo("Area 1").ReadUntil(() => HasTask);
        PassEni();
        _play.ReadUntil(() => _play.Has("phone"));
        Assert.Equal(2, Apples);
        IEnumerable<CutsceneGraph> staged = _play.Stage.Content.All<CutsceneGraph>().Where(static scene => scene.Script is not null);
        Assert.Equal("Pulang, Pagi Pertama, Soang Penjaga", string.Join(", ", staged.Where(Scenes.IsComplete)));
    }

    [Fact]
    public void Player_character_coming_from_bed_is_not_hidden_by_tower_of_chairs()
    {
        _play.WithStory().Tap("newGame").Type("Ayu").Tap("ok").ReadUntil(() => HasTask);
        ILocomotion ibu = Ibu, legs = GLOBAL.Player.Locomotion!;
        _play.TapWorld(ibu.Position + new Vector2(6, -4)).WaitUntil(() => legs.Position.X > ibu.Position.X + 5);

        _play.TapWorld(ibu.Position + new Vector2(1.5f, -1)).WaitUntil(() => !HasTask).Wait(seconds: 4);

        Assert.InRange(legs.Position.X, ibu.Position.X - 5, ibu.Position.X - 2);
    }

    private int Apples => SystemLocator.InventorySystem.BagSlots
        .Where(slot => slot.Count > 0 && slot.DataId == _play.Stage.Content.Get<ItemData>("Apel").id).Sum(static slot => slot.Count);

    private static ILocomotion Ibu
    {
        get
        {
            Assert.True(Scenes.PawnRegistry.TryGet("6", out CutscenePawn? ibu));
            return ibu.Locomotion;
        }
    }

    private void FindIbu() => _play.TapWorld(Ibu.Position - new Vector2(1.5f, 1)).WaitUntil(() => !HasTask);

    /// <summary>
    /// The first attempt fails, because the player character doesn't stop. Then it walks only while the goose looks away.
    /// </summary>
    private void PassEni()
    {
        Assert.True(Scenes.PawnRegistry.TryGet("eni", out CutscenePawn? eni));
        ILocomotion goose = eni.Locomotion, legs = GLOBAL.Player.Locomotion!;
        Vector2 start = legs.Position, goal = start + new Vector2(11, 0);
        _play.TapWorld(goal).WaitUntil(() => legs.Position.X > start.X + 3).WaitUntil(() => legs.Position.X < start.X + 0.1f);
        while (HasTask)
        {
            bool isWatched = goose.FaceDirection == Facings.IsRightward(goose.Position, legs.Position);
            if (isWatched == (legs.Velocity != Vector2.Zero)) _play.TapWorld(goal);
            _play.Wait(seconds: 0.1f);
        }
    }
}
