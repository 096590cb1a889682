using System.Numerics;
using actor;
using core;
using dialog;
using environment;
using item;
using journeys;
using pawn;
using relation;
using time;

namespace village;

/// <summary>
/// Random actions in the village: taps on villagers, doors and buttons, gifts, answers, and interruptions at any moment. The
/// village must keep working.
/// </summary>
public sealed class WandererTests
{
    private const int LongestTalk = 200;

    private static readonly Key[] s_keys = [Key.Space, Key.Escape, Key.Enter, Key.D1, Key.D2];

    private Play _play = null!;
    private DialogChoiceSet? _asked;

    private static IReadOnlyCollection<WorldNpcActor> Everybody => SystemLocator.ActorSystem.worldActors;
    private static IReadOnlyList<InventorySlot> Bag => SystemLocator.InventorySystem.BagSlots;

    private RandomSource Random => _play.Stage.Random;

    // A month takes ten seconds. After a change to walking or dialogue, run a few more seeds by hand.
    [Theory]
    [InlineData(5, 3)]
    public void Village_keeps_working_whatever_the_player_does(int seed, int days)
    {
        using (_play = new Play(seed).BeginGame().LetEverybodyCome())
        {
            SystemLocator.DialogSystem.Presenter.ChoicesShown += (_, choices) => _asked = choices;
            SystemLocator.DialogSystem.Presenter.Closed += () => _asked = null;
            GameEvents.DayStarted += () => days--;
            while (days > 0)
            {
                DoSomething();
                FinishAll();
                CheckVillagers();
            }
        }
    }

    private void DoSomething()
    {
        WorldNpcActor[] here = [.. Everybody.Where(static villager => villager.SceneObject is not null)];
        switch (Random.Range(here.Length > 0 ? 0 : 4, 8))
        {
            case 0 or 1:
                _play.TapWorld(Play.FaceOf(Random.Pick(here))).Stand();
                break;
            case 2:
                _play.TapWorld(Play.FaceOf(Random.Pick(here))).TapWorld(Play.FaceOf(Random.Pick(here)));
                break;
            case 3:
                Give(Random.Pick(here));
                break;
            case 4:
                IEnumerable<SceneData> neighbours = GLOBAL.CurrentScene.gatesDic.Keys.Where(static place => place.layout is not null);
                GLOBAL.App.LoadArea(Random.Pick(neighbours.ToArray()));
                break;
            case 5:
                _play.Strike(Random.Pick(s_keys));
                break;
            case 6:
                for (int frames = Random.Range(0, 500); frames > 0; frames--) _play.Stage.Step(0.2f);
                break;
            default:
                Vector2 pixel = _play.Stage.Frame.Size * new Vector2(Random.Range(0f, 1f), Random.Range(0f, 1f));
                _play.TapWorld(_play.Stage.World.View.ToWorld(pixel));
                break;
        }
        _play.Wait(Random.Range(0f, 2f));
    }

    /// <summary>Offers a random item to a villager. Only a gift that the villager accepts may leave the bag.</summary>
    private void Give(WorldNpcActor villager)
    {
        Bag[0].Clear();
        SystemLocator.InventorySystem.AddItem(Random.Pick(GLOBAL.PickRequestCollection().ToArray()), ItemQuality.Biasa, 2);
        _play.TapWorld(Play.FaceOf(villager)).Stand();
        FinishAll();
        if (!_play.Has("bag1") || villager.Position.Y < 0) return; // hidden behind the area for selling

        int before = CountThings();
        _play.Drag("bag1", Play.FaceOf(villager)); // may only move it to another slot
        Assert.Equal(before, CountThings());

        static int CountThings() => Bag.Sum(static slot => slot.Count)
            + SystemLocator.RelationSystem.Records.Values.Count(static relation => relation.HasGiftedToday);
    }

    /// <summary>Finishes dialogues and closes panels until the player character can walk again.</summary>
    private void FinishAll()
    {
        for (int taps = 0; !IsFree(); taps++)
        {
            Assert.True(taps < LongestTalk, $"The player is stuck in {GLOBAL.CurrentScene}.");
            if (Random.Range(0, 100) == 0) Interrupt();
            string[] buttons = [.. _asked?.Choices.Select(static choice => choice.Text) ?? [], "talk", "Tidur", "yes", "ok", "close"];
            string[] offered = [.. buttons.Where(_play.Has)];
            if (offered.Length > 0) _play.Tap(Random.Pick(offered));
            else _play.Strike(Key.Escape);
            _play.Wait(seconds: 0.4f);
        }
    }

    private bool IsFree() =>
        _play.Has("phone") && SystemLocator.GameClock.IsRunning && !GLOBAL.App.IsInFlow && !_play.Stage.Canvases.TakeFocus;

    private void Interrupt()
    {
        switch (Random.Range(0, 3))
        {
            case 0: GLOBAL.App.ToNextDay(); break;
            case 1: GLOBAL.App.FastTravel(GLOBAL.MotherHouseScene); break;
            default: _play.At("02:00"); break;
        }
        _play.Wait(Random.Range(0f, 4f));
    }

    private void CheckVillagers()
    {
        IEnumerable<string> bodies = _play.Stage.Persistent.Roots
            .Where(static thing => thing.IsActive && thing != GLOBAL.Player.SceneObject && thing.Get<ActorObject>() is not null)
            .Select(static thing => thing.Name);
        IEnumerable<WorldNpcActor> here = Everybody.Where(static villager => villager.Scene == GLOBAL.CurrentScene);
        Assert.Equal(here.Select(static villager => villager.Name).Order(), bodies.Order());

        (WorldNpcActor Villager, Vector2 Position)[] walkers =
            [.. Everybody.Where(static villager => villager.IsWalking).Select(static villager => (villager, villager.Position))];
        _play.Wait(seconds: 0.2f);
        if (!IsFree()) return;

        Assert.All(walkers, static walker =>
            Assert.False(walker.Villager.IsWalking && walker.Villager.Position == walker.Position, $"{walker.Villager.Name} is stuck."));
    }
}
