using System.Numerics;
using actor;
using core;
using item;
using quest;
using time;
using userInterface;

namespace journeys;

/// <summary>Questions that protect the player from losing the game's progress or an item by mistake.</summary>
public sealed class LeavingTests : IDisposable
{
    private readonly Play _play = new Play().BeginGame();

    private Platform Platform => _play.Stage.Platform;

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Leaving_running_game_asks_first_but_quitting_in_main_menu_does_not()
    {
        _play.Strike(Key.Escape).Tap("settings").Tap("toMainMenu").Tap("no");
        Assert.False(GLOBAL.InMainMenu);

        _play.Tap("toMainMenu").Tap("yes").See<Widget>("newGame");
        _play.Tap("settings").Tap("quit");
        Assert.True(Platform.IsQuitting); // nothing to lose
    }

    [Fact]
    public void Closing_window_asks_first_and_second_attempt_quits()
    {
        Platform.AskToQuit();
        _play.Tap("no").Tap("phone");
        Assert.False(Platform.IsQuitting);

        Platform.AskToQuit();
        Assert.False(Platform.IsQuitting);
        Platform.AskToQuit();
        Assert.True(Platform.IsQuitting);
    }

    [Fact]
    public void Quit_question_tells_time_of_last_save()
    {
        Assert.Contains("Yang belum kamu simpan akan hilang", Question(), StringComparison.Ordinal);

        _play.At("21:00").Save("Local_0").At("22:30");
        Assert.Contains("Sel, 2 Jan, 21:00", Question(), StringComparison.Ordinal);

        string Question()
        {
            Platform.AskToQuit();
            _play.See<Widget>("no");
            string words = ((Label)_play.Stage.Canvases.Find("words")!).Text;
            _play.Tap("no").Wait(seconds: 0.5f);
            return words;
        }
    }

    [Fact]
    public void Leaving_game_answers_open_questions_with_no()
    {
        List<string> heard = [];
        _play.Strike(Key.Escape).Tap("settings").Tap("toMainMenu");
        for (int questions = 0; questions < 2; questions++) AskQuestionRequest.Raise("Yakin?", isSure => heard.Add($"{isSure}"));

        _play.Tap("yes").See<Widget>("newGame");
        Assert.Equal(["False", "False"], heard);
    }

    [Fact]
    public void Discarding_tool_needs_confirmation()
    {
        ItemsObtainedEvent.Raise((_play.Stage.Content.Get<ItemData>("Gembor"), ItemQuality.Biasa, 1),
            (_play.Stage.Content.Get<ItemData>("Apel"), ItemQuality.Biasa, 2));
        InventorySlot can = SystemLocator.InventorySystem.BagSlots[0], apples = SystemLocator.InventorySystem.BagSlots[1];

        _play.Drag("bag2", "throwAway").Drag("bag1", "throwAway").Tap("no");
        Assert.Equal((1, 0), (can.Count, apples.Count));

        _play.Drag("bag1", "throwAway").Tap("yes");
        Assert.Equal(0, can.Count);
    }

    [Fact]
    public void Discarding_item_wanted_by_villager_needs_confirmation()
    {
        _play.Stage.Content.Get<QuestData>("Belanjaan Ibu").Start();
        ItemsObtainedEvent.Raise((_play.Stage.Content.Get<ItemData>("Tempe"), ItemQuality.Biasa, 2));
        InventorySlot tempe = SystemLocator.InventorySystem.BagSlots[0];

        _play.Drag("bag1", "throwAway").Tap("no");
        Assert.Equal(2, tempe.Count);
    }

    [Fact]
    public void Eating_item_wanted_by_villager_needs_confirmation()
    {
        QuestData feast = _play.Stage.Content.Get<QuestData>("Hidangan Sedekah");
        SystemLocator.QuestSystem.Load($$"""{ "progress": [{ "id": {{feast.id}} }] }""");
        GameEvents.RaiseGameplayStarted();
        ItemsObtainedEvent.Raise((_play.Stage.Content.Get<ItemData>("Gorengan"), ItemQuality.Biasa, 2));
        GLOBAL.Player.Energy = 40;

        _play.Tap("bag1").TapWorld(GLOBAL.Player.Position + new Vector2(0, 2)).Tap("no");
        Assert.Equal(2, SystemLocator.InventorySystem.BagSlots[0].Count);

        _play.Drag("bag1", GLOBAL.Player.Position + new Vector2(0, 2)).Tap("yes").Wait(seconds: 0.2f);
        Assert.Equal((1, 46), (SystemLocator.InventorySystem.BagSlots[0].Count, GLOBAL.Player.Energy));
    }

    [Fact]
    public void No_time_passes_while_another_window_is_in_front()
    {
        _play.At("09:00");
        _play.Stage.IsSuspended = true;
        _play.Wait(seconds: 30);
        Assert.Equal("09:00", $"{Time.Now}");

        _play.Stage.IsSuspended = false;
        _play.Wait(seconds: 3);
        Assert.True(Time.Now.IsAfter(Time._9AM));
    }
}
