using System.Numerics;
using actor;
using core;
using cutscene;
using dialog;
using environment;
using item;
using journeys;
using pawn;
using time;

namespace village;

/// <summary>Schedules and movements of the villagers, talking to them, and giving them items.</summary>
public sealed class VillagersTests : IDisposable
{
    private const int Apple = 55, Soap = 30, PlasticChair = 1;

    // Longest walk between two places of the village, in game minutes.
    private const int LongestWalk = 55;

    private readonly Play _play = new(seed: 5);

    public VillagersTests() => _play.BeginGame();

    public void Dispose() => _play.Dispose();

    private static IReadOnlyCollection<WorldNpcActor> Everybody => SystemLocator.ActorSystem.worldActors;

    [Theory]
    [InlineData(Weekday.Mon)]
    [InlineData(Weekday.Sun)]
    public void Villagers_are_where_their_weekly_schedule_says(Weekday day)
    {
        _play.LetEverybodyCome();
        Wake(day);
        _play.RideTo("Area 2");
        while (Time.Now.IsBefore(new Time(23, 0)))
        {
            PassTime(minutes: 5);
            foreach (WorldNpcActor villager in Everybody)
            {
                ScheduleEntry[] plan = Play.PlanOf(villager);
                ScheduleEntry entry = plan.LastOrDefault(static entry => entry.time.IsAtOrBefore(Time.Now), plan[0]);
                if (entry.time.MinutesUntil(Time.Now) < LongestWalk) continue;

                Assert.Equal((villager.Name, entry.Place, false), (villager.Name, villager.Scene, villager.IsWalking));
            }
        }
    }

    [Theory]
    [InlineData("Pak Danu", Weekday.Tue, "16:30", "Area 1")] // at the mother's door
    [InlineData("Koh Afen", Weekday.Fri, "12:10", "Warteg")] // pays for several lunches
    public void Villager_is_at_a_weekly_appointment_that_dialogue_mentions(string villager, Weekday day, string hour, string place)
    {
        _play.LetEverybodyCome();
        Wake(day);
        _play.At(hour);
        Assert.Equal(_play.Place(place), Play.Villager(villager).Scene);
    }

    [Fact]
    public void No_villager_gets_stuck_or_overlaps_another_for_a_week()
    {
        _play.LetEverybodyCome();
        foreach (string place in (string[])["Area 1", "Warteg", "Area 2", "Rumah Ibu", "Area 5", "Gym", "Area 4"])
        {
            _play.RideTo(place);
            var before = new Dictionary<IActor, (SceneData?, Vector2)>();
            while (Time.Now.IsBefore(new Time(20, 50))) // before the first door closes
            {
                PassTime(minutes: 1);
                foreach (WorldNpcActor villager in Everybody)
                {
                    Assert.Equal(villager.Scene == GLOBAL.CurrentScene, villager.SceneObject is not null);
                    Assert.False(villager.IsWalking && before.GetValueOrDefault(villager) == (villager.Scene, villager.Position),
                        $"{villager.Name} is stuck in {villager.Scene} at {villager.Position}.");
                    Assert.False(villager.Scene?.layout is not null && villager.Position == default,
                        $"{villager.Name} stands in the corner of {villager.Scene}.");
                    Assert.DoesNotContain(Everybody, other => other != villager && StandTogether(villager, other));
                    before[villager] = (villager.Scene, villager.Position);
                }
            }
            _play.WaitUntil(GLOBAL.App.ToNextDay).Wait(seconds: 3);
        }
    }

    [Fact]
    public void Walking_villager_moves_smoothly_and_arrives_despite_interruptions()
    {
        WorldNpcActor pepeng = Play.Villager("Mang Pepeng");
        _play.GoTo("Area 1").WalkTo(new Vector2(46, 5)).Before(pepeng, place: 2).Wait(seconds: 3);
        Assert.True(pepeng.IsWalking);
        for (int frame = 0; frame < 60; frame++)
        {
            Vector2 last = pepeng.Position;
            _play.Wait(seconds: 1 / 60f);
            Assert.InRange(Vector2.Distance(last, pepeng.Position), 0.01f, 0.1f);
        }

        Vector2 before = default;
        Action tapPhone = () => _play.Tap("phone"), talk = () => SystemLocator.DialogSystem.Presenter.ShowText("Tutup.", SpeakerInfo.Empty);
        foreach (Action read in (Action[])[tapPhone, talk])
        {
            read();
            _play.Wait(seconds: 0.1f);
            before = pepeng.Position;
            _play.Wait(seconds: 3);
            Assert.InRange(Vector2.Distance(before, pepeng.Position), 0, 0.001f); // panels and dialogues pause the village
            _play.Strike(Key.Escape, Key.Space).Wait(seconds: 0.5f);
            Assert.InRange(Vector2.Distance(before, pepeng.Position), 0.5f, 2);
        }

        before = pepeng.Position;
        SystemLocator.ActorSystem.DespawnAll();
        Assert.Equal(before, pepeng.Position);
        _play.GoTo("Area 2").Wait(seconds: 20); // the villager walks on unseen
        Assert.Equal("so_Scene - Warteg", pepeng.Scene?.name);

        _play.Before(pepeng, place: 3).Wait(seconds: 4);
        Assert.True(pepeng.IsWalking);
        _play.Save("Local_0").Restart().Load("Local_0");
        pepeng = Play.Villager("Mang Pepeng");
        Assert.Equal(("so_Scene - Area 2", false), (pepeng.Scene?.name, pepeng.IsWalking));
        Assert.NotNull(pepeng.SceneObject);
    }

    [Fact]
    public void Villager_on_the_way_home_can_be_talked_to()
    {
        WorldNpcActor pepeng = Play.Villager("Mang Pepeng");
        _play.RideTo("Area 2").Before(pepeng, place: 4);
        GLOBAL.Player.Position = pepeng.Position;
        _play.Wait(seconds: 1.3f).TapWorld(Play.FaceOf(pepeng)).See<Widget>("talk");
        FinishDialogue();

        Vector2 before = pepeng.Position;
        _play.Wait(seconds: 1);
        Assert.InRange(Vector2.Distance(before, pepeng.Position), 1, 4);
        _play.Wait(seconds: 30);
        Assert.Equal((null, null), (pepeng.Scene, pepeng.SceneObject));
    }

    [Fact]
    public void Librarian_leaves_the_library_and_walks_home_in_the_evening()
    {
        WorldNpcActor sekar = Play.Villager("Sekar");
        _play.RideTo("Area 2").Before(sekar, place: 3).Wait(seconds: 3);
        Vector2 before = sekar.Position;
        _play.Wait(seconds: 1);
        Assert.InRange(Vector2.Distance(before, sekar.Position), 1, 4);
        Assert.NotNull(sekar.SceneObject);

        _play.Wait(seconds: 60);
        Assert.Equal((null, null), (sekar.Scene, sekar.SceneObject));
    }

    [Fact]
    public void Villager_in_a_hurry_shows_a_floating_text_instead_of_dialogue()
    {
        WorldNpcActor pepeng = Play.Villager("Mang Pepeng");
        _play.RideTo("Area 1").Before(pepeng, place: 2).Wait(seconds: 3);
        GLOBAL.Player.Position = pepeng.Position;
        _play.Wait(seconds: 0.7f).TapWorld(Play.FaceOf(pepeng)).Wait(seconds: 0.1f);

        Assert.False(SystemLocator.DialogSystem.Presenter.IsSpeaking);
        Element news = GLOBAL.Player.SceneObject!.Children.Single(child => child.Name == "News").Get<FloatingSpawner>()!.Children[0];
        Assert.Equal("Mang Pepeng sedang buru-buru.", ((Label)news).Text);
    }

    [Fact]
    public void Villager_stays_seated_at_lunch_while_talking()
    {
        WorldNpcActor pepeng = Play.Villager("Mang Pepeng");
        _play.RideTo("Warteg").Before(pepeng, place: 2);
        PassTime(minutes: LongestWalk);
        FaceDirection toTheTable = pepeng.FaceDirection;
        Assert.True(IsSeated());

        _play.TapWorld(Play.FaceOf(pepeng)).Stand().Wait(seconds: 0.5f);
        Assert.True(SystemLocator.DialogSystem.Presenter.IsSpeaking);
        Assert.Equal((true, toTheTable), (IsSeated(), pepeng.FaceDirection));
        FinishDialogue();

        _play.Before(pepeng, place: 3).Wait(seconds: 3);
        Assert.False(IsSeated());

        bool IsSeated() => pepeng.SceneObject!.Get<AnimationHandler>()!.Posture == Posture.SitTable;
    }

    [Fact]
    public void Villager_wears_different_clothes_at_work_and_elsewhere()
    {
        WorldNpcActor azril = Play.Villager("Azril");
        _play.LetEverybodyCome().RideTo("Klinik").At("10:00").Wait(seconds: 1);
        Assert.Equal((GLOBAL.PersonPictures.Portrait("azril", Expression.Normal), "people/azril/world"), Look());

        _play.RideTo("Warteg").At("13:55").Wait(seconds: 1);
        Assert.Equal((GLOBAL.PersonPictures.Portrait("azril:libur", Expression.Normal), "people/azril:libur/world"), Look());
        Assert.Equal(GLOBAL.PersonPictures.Icon("azril"), azril.Data.RenderData.icon); // the phone always shows the work clothes
        Assert.All(GLOBAL.PersonPictures.Table.Looks.Places.Keys, place => Assert.NotNull(_play.Stage.Content.Get<SceneData>(place)));

        (Picture, string) Look() => (azril.Data.RenderData.portrait, FigureOf(azril).Limbs[0].Pictures[0].Name);
    }

    [Fact]
    public void Cutscenes_change_the_look_of_a_villager()
    {
        WorldNpcActor danu = Play.Villager("Pak Danu");
        _play.LetEverybodyCome().RideTo("Bank").At("10:00");
        Assert.Equal(("pak-danu", true), Look());

        See("Amplop Ceria"); // Pak Danu leaves his umbrella behind
        Assert.Equal(("pak-danu:tanpa-payung", false), Look());

        See("Utang");
        Assert.Equal(("pak-danu", true), Look());
        Assert.All(_play.Stage.Content.All<ActorData>(), static person => Assert.All(person.changes, change =>
            Assert.NotNull(GLOBAL.PersonPictures.Find(LookTable.Call(person.look, change.look)))));

        void See(string scene) => SystemLocator.CutsceneSystem.SetComplete(_play.Stage.Content.Get<CutsceneGraph>(scene), Date.Now);
        (string, bool) Look()
        {
            string look = danu.Data.RenderData.Look;
            return (look, GLOBAL.PersonPictures.Doll(look)!.UnderUmbrella is not null);
        }
    }

    [Theory]
    [InlineData(Expression.Normal, "Bicara")] // moving lips
    [InlineData(Expression.Kaget, "Kaget")]
    public void Face_in_the_world_shows_which_villager_is_speaking(Expression expression, string face)
    {
        WorldNpcActor nina = Play.Villager("Bu Nina");
        _play.RideTo("Warteg");
        SystemLocator.DialogSystem.Presenter.ShowText("Makan dulu, Nduk.", nina.GetSpeakerInfo(expression));

        var seen = new HashSet<string>();
        for (int frames = 0; frames < 30; frames++)
        {
            _play.Wait(seconds: 1 / 60f);
            seen.UnionWith(FigureOf(nina).Limbs.SelectMany(static limb => limb.Pictures).Select(static picture => picture.Name));
        }
        Assert.Contains($"people/bu-nina/world-{face}", seen);
    }

    [Fact]
    public void Tap_on_a_villager_starts_a_dialogue_and_both_face_each_other()
    {
        WorldNpcActor nina = Play.Villager("Bu Nina");
        string told = "";
        SystemLocator.ActorSystem.TalkStarted += _ => told += "started ";
        SystemLocator.ActorSystem.TalkFinished += _ => told += "finished ";
        _play.GoTo("Area 1").GoTo("Warteg");
        FaceDirection usual = nina.FaceDirection;

        _play.TapWorld(Play.FaceOf(nina)).Stand();
        Assert.Equal(("started ", false), (told, HasTalkSign(nina)));
        Assert.InRange(nina.Position.Y - GLOBAL.Player.Position.Y, 2, 2.4f); // across the counter, as guests do
        Assert.Equal(GLOBAL.Player.Position.X < nina.Position.X, GLOBAL.Player.FaceDirection == FaceDirection.Right);
        Assert.NotEqual(GLOBAL.Player.FaceDirection, nina.FaceDirection);
        FinishDialogue();
        Assert.Equal(("started finished ", usual), (told, nina.FaceDirection));

        // With an additional choice, such as that of a quest, a menu is shown.
        string[] offered = [];
        var order = new DialogChoiceSet.Choice("Pesanan", () => told += "order ", default);
        SystemLocator.ActorSystem.TalkStarted += villager => villager.RegisterChoiceWhenTalk(order);
        SystemLocator.DialogSystem.Presenter.ChoicesShown += (_, choices) => offered = [.. choices.Choices.Select(choice => choice.Text)];
        _play.TapWorld(Play.FaceOf(nina)).Wait(seconds: 1);
        FinishDialogue();
        told = "";
        _play.TapWorld(Play.FaceOf(nina)).Wait(seconds: 1);
        Assert.Equal(["Ngobrol", "Belanja", "Jual Barang", "Kerja", "Pesanan"], offered);
        _play.Strike(Key.D5).Wait(seconds: 1);
        Assert.Equal(("started order ", usual), (told, nina.FaceDirection));
        nina.Locomotion!.Move(Vector2.UnitX);
        Assert.NotEqual(Vector2.Zero, nina.Locomotion.Velocity); // the villager can move again
    }

    [Fact]
    public void Sign_over_a_villager_appears_only_while_talking_is_possible()
    {
        WorldNpcActor pepeng = Play.Villager("Mang Pepeng");
        _play.GoTo("Area 1").At("11:00");
        foreach ((float distance, bool isNear) in new[] { (1, true), (5, false), (1, true) })
        {
            GLOBAL.Player.Position = pepeng.Position - new Vector2(distance, 0);
            _play.Wait(seconds: 0.1f);
            Assert.Equal(isNear, HasTalkSign(pepeng));
        }

        _play.Before(pepeng, place: 2).Wait(seconds: 0.5f); // nearly an hour later
        Assert.True(HasTalkSign(pepeng));

        _play.Wait(seconds: 0.7f); // time for lunch
        Assert.False(HasTalkSign(pepeng));
    }

    [Fact]
    public void Dialogue_does_not_start_if_the_villager_has_moved_away()
    {
        WorldNpcActor pepeng = Play.Villager("Mang Pepeng");
        _play.GoTo("Area 1");
        GLOBAL.Player.Position = pepeng.Position - new Vector2(6, 0);
        _play.Wait(seconds: 2).TapWorld(Play.FaceOf(pepeng)).Wait(seconds: 0.5f);
        pepeng.Position += new Vector2(6, 0);

        _play.Stand();
        Assert.False(SystemLocator.DialogSystem.Presenter.IsSpeaking);
        _play.TapWorld(Play.FaceOf(pepeng)).Stand();
        Assert.True(SystemLocator.DialogSystem.Presenter.IsSpeaking);
    }

    [Fact]
    public void Given_item_goes_to_a_waiting_receiver_or_else_counts_as_a_gift()
    {
        WorldNpcActor nina = Play.Villager("Bu Nina");
        var errand = new Errand();
        List<int> presents = [];
        GameEvents.ItemGiven += (receiver, item) => presents.Add(receiver == nina ? item.DataId : 0);
        ActorSystem.AddItemReceiver(nina, errand);
        ActorSystem.AddItemReceiver(nina, errand); // registered only once
        foreach (int id in (int[])[Soap, Apple, PlasticChair])
        {
            SystemLocator.InventorySystem.AddItem(ItemDatabase.GetItemData(id)!, ItemQuality.Biasa, 1);
        }
        _play.RideTo("Warteg"); // there the item bar moves aside

        GLOBAL.App.Pause();
        _play.Drag("bag1", Play.FaceOf(nina)); // ignored while paused
        GLOBAL.App.Resume();
        Assert.Equal(0, errand.Offers);

        _play.Drag("bag1", Play.FaceOf(nina));
        Assert.Equal((1, 0), (errand.Offers, presents.Count));

        _play.Drag("bag2", Play.FaceOf(nina));
        Assert.Equal(2, errand.Offers);
        Assert.Equal([Apple], presents);
        FinishDialogue();

        _play.Drag("bag3", Play.FaceOf(nina)); // story items can't be given away
        Assert.Equal(3, errand.Offers);
        Assert.Equal([Apple], presents);
        FinishDialogue(); // the villager only comments on it
    }

    [Fact]
    public void Mother_refuses_the_plastic_chair_as_a_gift()
    {
        SystemLocator.InventorySystem.AddItem(ItemDatabase.GetItemData(PlasticChair)!, ItemQuality.Biasa, 1);
        _play.Drag("bag1", Play.FaceOf(Play.Villager("Mama")));

        Assert.Contains("299", _play.Hear());
        Assert.True(SystemLocator.InventorySystem.HasInBag(ItemDatabase.GetItemData(PlasticChair)!));
    }

    private bool HasTalkSign(WorldNpcActor villager) =>
        villager.SceneObject!.Children.SelectMany(static part => part.Components).OfType<Sprite>()
            .Any(sprite => sprite.IsEnabled && sprite.Picture == _play.Stage.Pictures.Get("people/emote-talk"));

    private static Figure FigureOf(WorldNpcActor villager) =>
        villager.SceneObject!.Children.Select(static child => child.Get<Figure>()).OfType<Figure>().Single();

    private static bool StandTogether(WorldNpcActor one, WorldNpcActor other) =>
        one.Scene?.layout is not null && one.Scene == other.Scene
        && Stands(one) && Stands(other) && Vector2.Distance(one.Position, other.Position) < 1.5f;

    private static bool Stands(WorldNpcActor villager) => !villager.IsWalking && villager.Locomotion?.Velocity is null or { X: 0, Y: 0 };

    /// <summary>Sleeps until the morning of this weekday.</summary>
    private void Wake(Weekday day)
    {
        SystemLocator.GameClock.Set(Time.Parse("21:00"), new Date(7 + (int)day, Month.Jan, 1));
        GLOBAL.App.ToNextDay();
        _play.Wait(seconds: 3);
        Assert.Equal(day, Date.Now.GetWeekday());
    }

    /// <summary>Passes game time quickly, in frames of 0.2 seconds.</summary>
    private void PassTime(int minutes)
    {
        Time before = Time.Now;
        for (int frames = 0; frames < 5 * minutes; frames++) _play.Stage.Step(0.2f);
        Assert.NotEqual(before, Time.Now);
    }

    private void FinishDialogue()
    {
        for (int taps = 0; taps < 60 && SystemLocator.DialogSystem.Presenter.IsSpeaking; taps++)
        {
            _play.Strike(Key.D1).Strike(Key.Space).Wait(seconds: 0.3f);
        }
    }

    /// <summary>Receiver that accepts only soap.</summary>
    private sealed class Errand : IItemReceiver
    {
        public int Offers { get; private set; }

        public ItemData? Wanted => ItemDatabase.GetItemData(Soap);

        public bool Offer(IItem item)
        {
            Offers++;
            return item.DataId != Soap;
        }

        public void TakeAll() => SystemLocator.InventorySystem.RemoveItem(Wanted!, 1);
    }
}
