using System.Numerics;
using actor;
using core;
using dialog;
using environment;
using item;
using pawn;
using relation;
using time;

namespace village;

/// <summary>
/// Random actions in the village: taps on villagers, doors and buttons, gifts, answers, and interruptions at any moment. The
/// village must keep working.
/// </summary>
public sealed class RandomPlayTests
{
    private const int MaxSteps = 200;

    private static readonly Key[] s_keys = [Key.Space, Key.Escape, Key.Enter, Key.D1, Key.D2];

    private GameDriver _driver = null!;
    private DialogChoiceSet? _shownChoices;

    private static IReadOnlyCollection<WorldNpcActor> Villagers => SystemLocator.ActorSystem.worldActors;
    private static IReadOnlyList<InventorySlot> Bag => SystemLocator.InventorySystem.BagSlots;

    private RandomSource Random => _driver.Stage.Random;

    // After a change to walking or dialogue, run a few more seeds by hand, and more days: a month takes ten seconds.
    [Theory]
    [InlineData(5, 3)]
    public void Village_keeps_working_whatever_the_player_does(int seed, int days)
    {
        using (_driver = new GameDriver(seed).BeginGame().UnlockAllVillagers())
        {
            SystemLocator.DialogSystem.Presenter.ChoicesShown += (_, choices) => _shownChoices = choices;
            SystemLocator.DialogSystem.Presenter.Closed += () => _shownChoices = null;
            int daysLeft = days;
            GameEvents.DayStarted += () => daysLeft--;
            while (daysLeft > 0)
            {
                DoRandomAction();
                FinishInterruptions();
                CheckVillagers();
            }
        }
    }

    private void DoRandomAction()
    {
        WorldNpcActor[] visibleVillagers = [.. Villagers.Where(static villager => villager.SceneObject is not null)];
        bool isWithVillager = visibleVillagers.Length > 0 && Random.Range(0, 2) == 0;
        Action[] actions = isWithVillager
            ? [() => TalkTo(visibleVillagers), () => TapTwoOf(visibleVillagers), () => GiveRandomItem(Random.Pick(visibleVillagers))]
            : [GoToNeighborPlace, () => _driver.PressKeys(Random.Pick(s_keys)), PassTimeQuickly, TapAnywhere];
        Random.Pick(actions)();
        _driver.Wait(Random.Range(0f, 2f));
    }

    private void TalkTo(WorldNpcActor[] villagers) => _driver.TapWorld(GameDriver.FaceOf(Random.Pick(villagers))).WaitUntilStanding();

    /// <summary>Taps another villager, or the same one again, while the player character is still on the way to the first.</summary>
    private void TapTwoOf(WorldNpcActor[] villagers)
    {
        for (int taps = 0; taps < 2; taps++) _driver.TapWorld(GameDriver.FaceOf(Random.Pick(villagers)));
    }

    private void GoToNeighborPlace()
    {
        IEnumerable<SceneData> neighborPlaces = GLOBAL.CurrentScene.gatesDic.Keys.Where(static place => place.layout is not null);
        GLOBAL.App.LoadArea(Random.Pick(neighborPlaces.ToArray()));
    }

    /// <summary>Plays up to 100 seconds in long frames.</summary>
    private void PassTimeQuickly()
    {
        for (int frames = Random.Range(0, 500); frames > 0; frames--) _driver.Stage.Step(0.2f);
    }

    private void TapAnywhere()
    {
        Vector2 pixel = _driver.Stage.Frame.Size * new Vector2(Random.Range(0f, 1f), Random.Range(0f, 1f));
        _driver.TapWorld(_driver.Stage.World.View.ToWorld(pixel));
    }

    /// <summary>Offers a random item to a villager. Only a gift that the villager accepts may leave the bag.</summary>
    private void GiveRandomItem(WorldNpcActor villager)
    {
        Bag[0].Clear();
        SystemLocator.InventorySystem.AddItem(Random.Pick(GLOBAL.PickRequestCollection().ToArray()), ItemQuality.Biasa, 2);
        _driver.TapWorld(GameDriver.FaceOf(villager)).WaitUntilStanding();
        FinishInterruptions();
        if (!_driver.CanUse("bag1") || villager.Position.Y < 0) return; // hidden behind the area for selling

        int before = CountItems();
        _driver.Drag("bag1", GameDriver.FaceOf(villager)); // may only move it to another slot
        Assert.Equal(before, CountItems());

        // An accepted gift leaves the bag, but adds a villager who has got one today.
        static int CountItems() => Bag.Sum(static slot => slot.Count)
            + SystemLocator.RelationSystem.Records.Values.Count(static relation => relation.HasGiftedToday);
    }

    /// <summary>Finishes dialogues and closes panels until the player character can walk again.</summary>
    private void FinishInterruptions()
    {
        for (int steps = 0; !CanAct(); steps++)
        {
            Assert.True(steps < MaxSteps, $"The player is stuck in {GLOBAL.CurrentScene}.");
            if (Random.Range(0, 100) == 0) Interrupt();
            IEnumerable<string> choices = _shownChoices?.Choices.Select(static choice => choice.Text) ?? [];
            string[] availableButtons = [.. choices.Concat(["talk", "Tidur", "yes", "ok", "close"]).Where(_driver.CanUse)];
            if (availableButtons.Length > 0) _driver.Tap(Random.Pick(availableButtons));
            else _driver.PressKeys(Key.Escape);
            _driver.Wait(seconds: 0.4f);
        }
    }

    private bool CanAct() =>
        _driver.IsInVillage && SystemLocator.GameClock.IsRunning && !GLOBAL.App.IsInFlow && !_driver.Stage.Canvases.HasOpenScreen;

    private void Interrupt()
    {
        switch (Random.Range(0, 3))
        {
            case 0: GLOBAL.App.ToNextDay(); break;
            case 1: GLOBAL.App.FastTravel(GLOBAL.MotherHouseScene); break;
            default: _driver.SetTime("02:00"); break;
        }
        _driver.Wait(Random.Range(0f, 4f));
    }

    /// <summary>Checks that exactly the villagers of this place are visible, and that those who walk get ahead.</summary>
    private void CheckVillagers()
    {
        IEnumerable<string> visiblePeople =
            from sceneObject in _driver.Stage.Persistent.Roots
            where sceneObject.IsActive && sceneObject.Get<ActorObject>() is not null && sceneObject != GLOBAL.Player.SceneObject
            select sceneObject.Name;
        IEnumerable<string> villagersInPlace =
            from villager in Villagers
            where villager.Scene == GLOBAL.CurrentScene
            select villager.Name;
        Assert.Equal(villagersInPlace.Order(), visiblePeople.Order());

        Dictionary<WorldNpcActor, Vector2> walkersBefore = Villagers
            .Where(static villager => villager.IsWalking)
            .ToDictionary(static villager => villager, static villager => villager.Position);
        _driver.Wait(seconds: 0.2f);
        if (!CanAct()) return; // somebody may have started a dialogue, which stops the villagers

        foreach ((WorldNpcActor villager, Vector2 positionBefore) in walkersBefore)
        {
            Assert.False(villager.IsWalking && villager.Position == positionBefore, $"{villager.Name} is stuck.");
        }
    }
}
