using System.Numerics;
using actor;
using core;
using dialog;
using economy;
using engine.tests;
using environment;
using item;
using minigame;
using player;
using screens;
using userInterface;

namespace journeys;

/// <summary>Screens and dialogues must appear complete, and only once, although pictures are prepared in the background.</summary>
public sealed class BlinkTests : IDisposable
{
    // The HUD is always open. The other panels need arguments.
    private static readonly Type[] s_notAlone =
    [
        typeof(HUD), typeof(RoomEditorUI), typeof(DefaultShopPanel), typeof(OutfitShopPanel), typeof(WorkShopPanel), typeof(SkillActivity),
        typeof(RecipePanel), typeof(GoToMinigamePanel),
    ];

    private readonly Play _play = new Play().Watch();
    private readonly Viewer _viewer = new();

    public BlinkTests()
    {
        _play.See<Widget>("newGame");
        _play.Stage.Persistent.Add("viewer").Add(_viewer);
        _play.BeginGame().Wait(seconds: 1);
        // `BeginGame` answers the question for the name so quickly that it counts as a blink.
        _viewer.Blinks.Clear();
    }

    private IEnumerable<(string Name, Action Open)> Panels =>
    [
        .. ViewTemplates.Panels.Keys.Except(s_notAlone).Select(panel => (panel.Name, (Action)(() => UISystem.Panels.Push(panel)))),
        ("a shop", () => OpenShop("Toserba")),
        ("a shop with clothes", () => OpenShop("Jahit")),
        ("jobs", () => SystemLocator.Get<IWorkPanels>()!.OpenWorkShop(_play.Stage.Content.All<WorkShop>()[0])),
        ("a course", static () => SystemLocator.Get<IActivityPanels>()!.OpenActivity(ActivityType.Gym)),
        ("the cookery book", static () => RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 3)),
        ("the basket", static () => GoToMinigamePanel.Open(GLOBAL.CookingRecipes, stationTier: 3)),
    ];

    public void Dispose() => _play.Dispose();

    [Fact]
    public void No_flicker_in_dialogue_scene_change_night_or_any_panel()
    {
        foreach (Expression face in Enum.GetValues<Expression>()) Say("Bu Nina", face);
        SystemLocator.DialogSystem.Abort();
        Do("end of a dialogue", () => _play.Wait(seconds: 1));
        Do("a door", () => _play.GoTo("Area 1"));
        Do("a ride", () => _play.RideTo("Rumah Ibu"));
        Do("bedtime", () => _play.At("21:00").TapBed().WaitUntil(() => _play.Has("Tidur")).Wait(seconds: 0.5f));
        Do("a night", () => _play.Tap("Tidur").Wait(seconds: 0.5f).Tap("yes").Wait(seconds: 3));
        foreach ((string name, Action open) in Panels)
        {
            Do(name, () => Look(open));
            Do($"{name} again", () => Look(open));
        }

        Assert.Empty(_viewer.Blinks.Concat(_viewer.Flashes));
    }

    [Fact]
    public void No_flicker_in_world_while_walking_past_villagers_or_moving_furniture()
    {
        Do("people", () => _play.RideTo("Warteg").At("12:00").TapWorld(new(8, 4)).Stand().TapWorld(new(22, 4)).Stand());
        OwnHouse.MoveIn();
        _play.RideTo("Rumah Player").Tap("furnish").Wait(seconds: 1);
        Vector2 wardrobe = SystemLocator.EnvironmentSystem.GetWorld(GLOBAL.PlayerHouseScene)!.area[new(8, 14)].position;
        Do("picking up furniture", () => _play.TapWorld(wardrobe).Wait(seconds: 0.5f));
        for (int turns = 0; turns < 4; turns++) Do("rotating furniture", () => _play.Tap("rotate").Wait(seconds: 0.5f));
        Do("placing furniture", () => _play.Tap("putDown").Wait(seconds: 0.5f));

        Assert.Empty(_viewer.Flashes);
    }

    private void Do(string what, Action act)
    {
        _viewer.Doing = what;
        act();
    }

    private void Say(string villager, Expression face)
    {
        _viewer.Doing = $"{villager}, {face}";
        IActor speaker = SystemLocator.ActorSystem.FindActor(_play.Stage.Content.Get<NPCData>(villager))!;
        IDialogPresenter presenter = SystemLocator.DialogSystem.Presenter;
        while (presenter.IsSpeaking) presenter.Next();
        presenter.ShowText("Makan dulu, Nduk.", speaker.GetSpeakerInfo(face));
        _play.Wait(seconds: 0.5f);
    }

    private void OpenShop(string name)
    {
        Shop shop = _play.Stage.Content.Get<Shop>(name);
        SystemLocator.Get<IShopPanels>()!.OpenShop(shop, shop.owner);
    }

    private void Look(Action open)
    {
        open();
        _play.Wait(seconds: 0.8f);
        UISystem.Panels.Pop();
        _play.Wait(seconds: 0.4f);
    }
}
