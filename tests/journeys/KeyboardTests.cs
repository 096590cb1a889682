using System.Numerics;
using actor;
using chat;
using core;
using dialog;
using economy;
using environment;
using item;
using quest;
using time;
using tovarine.util;
using userInterface;

namespace journeys;

/// <summary>Playing with the keyboard alone.</summary>
public sealed class KeyboardTests : IDisposable
{
    private readonly Play _play = new Play().BeginGame();

    public void Dispose() => _play.Dispose();

    private static int Coins
    {
        get => GLOBAL.Player.GetCurrency(Currency.Money);
        set => GLOBAL.Player.SetCurrency(Currency.Money, value);
    }

    private static Vector2 Feet => GLOBAL.Player.Position * WorldDrawable.DrawingUnits;

    [Fact]
    public void Keys_alone_are_enough_to_walk_talk_and_go_to_bed()
    {
        _play.At("11:00");
        Steer(Key.A, () => Feet.X < 360);
        Steer(Key.S, () => IsIn("Area 1"));
        Steer(Key.D, () => Feet.X > 1330);
        Steer(Key.W, () => IsIn("Warteg"));

        Steer(Key.W, () => Feet.Y > 100);
        Steer(Key.D, () => Feet.X > 380);
        Steer(Key.W, () => Feet.Y > 150); // to the counter
        _play.Strike(Key.E).Wait(seconds: 0.5f).Strike(Key.D1).See<Widget>("talk"); // the first choice is to talk
        while (SystemLocator.DialogSystem.Presenter.IsSpeaking) _play.Strike(Key.Down).Strike(Key.Enter);

        Steer(Key.A, () => Feet.X < 80);
        Steer(Key.S, () => IsIn("Area 1"));
        Steer(Key.A, () => Feet.X < 690);
        Steer(Key.W, () => IsIn("Rumah Ibu"));
        Steer(Key.W, () => Feet.Y > 60);
        Steer(Key.D, () => Feet.X > 590);
        _play.Strike(Key.Space).Wait(seconds: 1);
        Assert.False(_play.Has("Tidur")); // Space only continues dialogues
        _play.Strike(Key.E).Stand();
        Assert.True(_play.Has("Tidur"));
        _play.Strike(Key.Escape).Wait(seconds: 0.5f).Strike(Key.E).Stand();
        Assert.True(_play.Has("Tidur")); // although the mirror is nearer
    }

    [Fact]
    public void E_key_talks_to_waiting_date_even_behind_his_own_counter()
    {
        _play.LetEverybodyCome().Stage.Content.Get<QuestData>("Reza Hangout2").Start();
        _play.Wait(seconds: 10);
        SystemLocator.ChatSystem.Conversations[Play.Villager("Reza")].Answers!.Choices[0].OnPick!();
        SystemLocator.GameClock.Set(Time.Parse("12:00"), new Date(7, Month.Jan, 1)); // a Sunday
        _play.RideTo("Cafe");
        GLOBAL.Player.Position = new Vector2(300, 138) / WorldDrawable.DrawingUnits;

        _play.Wait(seconds: 0.5f).Strike(Key.E).Wait(seconds: 1);
        Assert.True(_play.Has("talk"));
        _play.Hear();
        _play.WaitUntil(static () => GLOBAL.IsScenePlaying);
    }

    [Fact]
    public void E_key_at_counter_opens_shop_while_keeper_is_elsewhere()
    {
        _play.At("11:00").RideTo("Toserba");
        GLOBAL.Player.Position = new Vector2(472, 136) / WorldDrawable.DrawingUnits;

        _play.Wait(seconds: 0.5f).Strike(Key.E).Wait(seconds: 1);
        Assert.True(_play.Has("close"));
    }

    [Fact]
    public void E_key_confirms_purchase_only_after_question_was_visible_for_a_moment()
    {
        Coins = 100;
        _play.At("11:00").RideTo("Toserba");
        GLOBAL.Player.Position = new Vector2(472, 136) / WorldDrawable.DrawingUnits;
        _play.Wait(seconds: 0.5f).Strike(Key.E).See<Widget>("close");
        _play.Wait(seconds: 0.5f).Strike(Key.Right).Strike(Key.E).Wait(seconds: 0.2f).Strike(Key.E);
        Assert.Equal(100, Coins);
        _play.Wait(seconds: 0.3f).Strike(Key.E);
        Assert.InRange(Coins, 0, 99);

        Coins = 100;
        _play.Strike(Key.Escape).RideTo("Gym");
        GLOBAL.Player.Position = new Vector2(588, 56) / WorldDrawable.DrawingUnits; // near the place for training
        _play.Wait(seconds: 0.5f).Strike(Key.E).See<Widget>("coin");
        _play.Wait(seconds: 0.2f).Strike(Key.E);
        Assert.Equal(100, Coins);
        _play.Wait(seconds: 0.3f).Strike(Key.E);
        Assert.InRange(Coins, 0, 99);
    }

    [Fact]
    public void E_key_prefers_door_marked_by_guide_over_nearer_target()
    {
        SceneData garden = _play.At("11:00").Place("Kebun Rumah Ibu");
        GLOBAL.Player.Position = new Vector2(300, 215) / WorldDrawable.DrawingUnits;
        _play.Wait(seconds: 0.5f).Strike(Key.E).Wait(seconds: 1);
        Assert.True(_play.Has("talk"));
        _play.Hear();

        using Loan<DirectionGuideInstance> way = DirectionGuidePool.Follow(DirectionGuidePool.Set(garden, releaseOnArrival: true));
        _play.Wait(seconds: 1).Strike(Key.E).WaitUntil(() => GLOBAL.CurrentScene == garden);
    }

    [Theory]
    [InlineData("Warteg", "Bu Nina", true)] // a guest is nearer, so a guide is needed
    [InlineData("Toko Furniture", "Indra", false)]
    public void E_key_at_counter_talks_to_its_keeper(string shop, string keeper, bool isLed)
    {
        _play.LetEverybodyCome().At("13:30").RideTo(shop);
        PlaceObject counter = GLOBAL.CurrentScene.layout!.things.Single(static thing => thing.shop is not null);
        using Loan<DirectionGuideInstance> way = !isLed ? default : DirectionGuidePool.Follow(DirectionGuidePool.Set(
            GLOBAL.CurrentScene, counter.at / WorldDrawable.DrawingUnits, releaseOnArrival: false, arrivalDistance: 0,
            arrivalAction: null));
        GLOBAL.Player.Position = (counter.front + new Vector2(8, 0)) / WorldDrawable.DrawingUnits;
        IActor? whom = null;
        SystemLocator.ActorSystem.TalkStarted += villager => whom = villager;

        _play.Wait(seconds: 0.5f).Strike(Key.E).Wait(seconds: 1);
        Assert.Equal(Play.Villager(keeper), whom);
    }

    [Fact]
    public void E_key_prefers_villager_beside_player_over_door_marked_by_guide()
    {
        _play.At("16:30").RideTo("Area 1");
        using Loan<DirectionGuideInstance> way =
            DirectionGuidePool.Follow(DirectionGuidePool.Set(_play.Place("Rumah Ibu"), releaseOnArrival: true));
        Vector2 mother = Play.Villager("Mama").Position;
        GLOBAL.Player.Position = mother + Vector2.Normalize(mother - _play.Gate("Rumah Ibu").Foot) * 1.2f;

        _play.Wait(seconds: 0.5f).Strike(Key.E).Wait(seconds: 1);
        Assert.True(_play.Has("talk"));
    }

    [Fact]
    public void Focus_moves_from_job_to_start_button_and_not_to_close_button()
    {
        _play.At("10:00").RideTo("Warteg").TapVillager("Bu Nina").Tap("Kerja").See<Widget>("Cuci Piring");
        _play.Wait(seconds: 0.5f).Strike(Key.Up);
        Assert.True(_play.See<Widget>("Cuci Piring").IsFocused);
        _play.Strike(Key.Right);
        Assert.True(_play.See<Widget>("start").IsFocused);
    }

    [Fact]
    public void Chair_can_be_placed_with_keys_alone()
    {
        const int chair = 151;
        OwnHouse.MoveIn();
        _play.RideTo("Rumah Player");
        WorldGrid house = SystemLocator.EnvironmentSystem.GetWorld(GLOBAL.PlayerHouseScene)!;
        GridObjectItem old = house.Objects.First(static thing => thing.DataId == chair);
        house.Remove(old, processRelease: true);
        SystemLocator.InventorySystem.StoreItem(old);

        RoomEditorUI.Open();
        Press("stored1"); // now in the middle of the room
        _play.Strike(Key.D, Key.D, Key.S);
        Press("putDown");
        GridPoint middle = house.area.WorldToCell(_play.Stage.World.View.Area.Middle);
        Assert.Equal(middle - new GridPoint(1, 1) + new GridPoint(2, -1), old.Cell);
        _play.Strike(Key.Escape).See<Widget>("phone");

        void Press(string button)
        {
            for (int i = 0; i < 50 && !_play.See<Widget>(button).IsFocused; i++) _play.Strike(Key.Tab);
            _play.Strike(Key.Enter);
        }
    }

    [Theory]
    [InlineData("a lamp post", 1360, 168, Key.D)]
    [InlineData("a bench", 1110, 158, Key.D)]
    [InlineData("a row of helmets", 912, 20, Key.W)]
    [InlineData("a motorbike", 1120, 160, Key.A)]
    [InlineData("a bush", 96, 180, Key.W)]
    [InlineData("a well", 560, 90, Key.S)]
    public void Player_character_slides_around_small_obstacles(string thing, float x, float y, Key key)
    {
        _play.GoTo("Area 1");
        GLOBAL.Player.Position = new Vector2(x, y) / WorldDrawable.DrawingUnits;
        Vector2 way = key switch { Key.A => -Vector2.UnitX, Key.D => Vector2.UnitX, Key.W => Vector2.UnitY, _ => -Vector2.UnitY };
        Vector2 start = Feet;
        _play.Stage.Input.KeyDown(key);
        _play.Wait(seconds: 2).Stage.Input.KeyUp(key);

        Assert.True(Vector2.Dot(Feet - start, way) > 40, $"The player character is stuck on {thing} at {Feet}.");
    }

    [Fact]
    public void Walking_against_house_stops_and_allocates_no_objects_per_frame()
    {
        _play.Watch().GoTo("Area 1");
        SystemLocator.GameClock.Stop();
        GLOBAL.Player.Position = new Vector2(620, 150) / WorldDrawable.DrawingUnits;
        _play.Stage.Input.KeyDown(Key.W);
        _play.Wait(seconds: 2);
        long before = GC.GetAllocatedBytesForCurrentThread();
        _play.Wait(seconds: 10);

        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000); // one object a frame would be 14,400
        Assert.InRange(Feet.X, 619, 621);
    }

    [Fact]
    public void Nearest_sign_shows_key_until_pointer_is_used()
    {
        _play.GoTo("Area 1");
        Assert.False(HasKey("Rumah Ibu"));

        Steer(Key.D, () => Feet.X > 720);
        Assert.True(HasKey("Rumah Ibu"));

        _play.TapWorld(GLOBAL.Player.Position - Vector2.UnitX);
        Assert.False(HasKey("Rumah Ibu"));
    }

    [Fact]
    public void Key_held_through_door_does_not_lead_back()
    {
        GLOBAL.Player.Position = new Vector2(256, 220) / WorldDrawable.DrawingUnits;
        _play.Stage.Input.KeyDown(Key.W);
        _play.Arrive("Kebun Rumah Ibu").Wait(seconds: 3);
        Assert.True(IsIn("Kebun Rumah Ibu"));

        _play.Stage.Input.KeyUp(Key.W);
        Steer(Key.S, () => Feet.Y < 200);
        Steer(Key.W, () => IsIn("Rumah Ibu"));
    }

    private static bool IsIn(string place) => GLOBAL.CurrentScene.name == $"so_Scene - {place}" && SystemLocator.InputService.Enabled;

    private bool HasKey(string place)
    {
        _play.Wait(seconds: 0.1f);
        Element sign = _play.Gate(place).Children.Single(static child => child.Name == "Sign").Get<WorldCanvas>()!.Children[0];
        return sign.Children.OfType<KeyCap>().Single().IsVisible;
    }

    private void Steer(Key key, Func<bool> isThere)
    {
        _play.Stage.Input.KeyDown(key);
        for (int frames = 0; frames < 1800 && !isThere(); frames++) _play.Wait(seconds: 1 / 60f);
        _play.Stage.Input.KeyUp(key);
        _play.Wait(seconds: 0.1f);
        Assert.True(isThere(), $"With {key}, the player character got only to {Feet} in {GLOBAL.CurrentScene}.");
    }
}
