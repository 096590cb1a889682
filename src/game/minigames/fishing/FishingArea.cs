using System.Numerics;
using actor;
using audio;
using core;
using environment;
using item;
using localization;
using userInterface;

namespace minigame;

/// <summary>
/// Water where she can fish. While she is near, her rods beat in her bag: she taps one or drops it on the water, walks to its
/// edge, and the <see cref="FishingMiniGame"/> begins. A tap on the water tells her how.
/// </summary>
public sealed class FishingArea(FishingSpot spot) : Component, ITouchable
{
    private const float ZoneRadius = 7;
    private const float StopDistance = 1;

    // Below that she goes without a fanfare: she may be too tired to cast.
    private const int LivelyEnergy = 20;

    private static readonly Predicate<ItemData> s_isForWater = static thing => thing is ToolData { toolType: ToolType.Fisher };

    private readonly Sprite _pool = new() { IsEnabled = false };
    private Trigger _zone = null!;
    private Action<ToolItem> _choose = null!;
    private Action? _onTutorialDone;
    private bool _hasLitRods;

    private static IPlayerActor Player => GLOBAL.Player;

    private FishingData Words => Stage.Content.Get<FishingData>(FishingData.Only);
    private Vector2 Edge => spot.at / Thing.DrawingUnits;

    /// <summary>Rods sleep while a scene of her story plays, unless that is a lesson in fishing.</summary>
    private bool IsOpen =>
        _zone.Inside.Count > 0 && (_onTutorialDone is not null || !GLOBAL.IsScenePlaying);

    public static void Add(Scene scene, FishingSpot spot, Kit kit)
    {
        SceneObject water = scene.Add("Fishing");
        water.Position = new Vector3(spot.water, 0) / Thing.DrawingUnits;
        water.Add(new Sprite { TouchShape = new Shape.Box(spot.size.X / Thing.DrawingUnits, spot.size.Y / Thing.DrawingUnits) });
        FishingArea area = water.Add(new FishingArea(spot));
        water.Add(new WorldButton(kit, "fishing") { HideWhenCutscenePlay = true }).OnClick += area.ShowFishingHint;
    }

    /// <summary>The next time that she fishes here is a lesson: it cannot be lost.</summary>
    /// <param name="onTutorialDone">Runs when she is back from it. Null if there is to be no lesson after all.</param>
    public void SetTutorial(Action? onTutorialDone) => _onTutorialDone = onTutorialDone;

    /// <summary>How she begins she reads at the edge: from afar her rods sleep.</summary>
    public void ShowFishingHint()
    {
        if (Approach.IsPlayerBusy) return;

        InventorySystem hers = SystemLocator.InventorySystem;
        if (!hers.Bag.Pieces.Any(IsRod)) Say(hers.Count(s_isForWater) > 0 ? Words.rodAtHome : Words.noRod);
        else if (_zone.Inside.Count > 0) Say(Words.howToBegin);
        else Player.WalkTo(Edge, () => Say(Words.howToBegin), stopDistance: StopDistance);
    }

    public bool OnTouch(in Touch touch)
    {
        if (touch is not { Kind: TouchKind.Drop, Carried: ISlotHolder { Item: ToolItem tool } } || !IsRod(tool)) return false;

        Choose(tool);
        return true;
    }

    protected override void OnCreate()
    {
        _choose = Choose;
        Vector2 shift = (spot.pool - spot.water) / Thing.DrawingUnits, size = spot.poolSize / Thing.DrawingUnits;
        _pool.TouchShape = new Shape.Box(size.X, size.Y, shift);
        Object.Add(_pool);
        _zone = Object.Add(new Trigger(new Shape.Circle(ZoneRadius)) { Notices = BodyLayers.Player });
    }

    protected override void OnUpdate()
    {
        _pool.IsEnabled = Stage.Input.Carried is ISlotHolder { Item: { } thing } && IsRod(thing); // else she walks on the pier
        if (!GLOBAL.IsScenePlaying) PlayerBagView.AtHand?.IsForPlace = s_isForWater;
        if (IsOpen || _hasLitRods) LightRods(IsOpen);
    }

    protected override void OnDisable()
    {
        LightRods(false);
        PlayerBagView.AtHand?.IsForPlace = null;
    }

    private static bool IsRod(IItem? item) => item is ToolItem { toolData.toolType: ToolType.Fisher };

    /// <summary>Comes every frame: her things may change places, or she buys a rod.</summary>
    private void LightRods(bool isOn)
    {
        _hasLitRods = isOn;
        if (PlayerBagView.AtHand is not { } bag) return;

        for (int i = 0; i < bag.Slots.Count; i++) bag.Slots[i].Use = isOn && IsRod(bag.Slots[i].Item) ? _choose : null;
    }

    private void Say(Wording words)
    {
        if (!Approach.IsPlayerBusy) Run(TalkingThing.Say(words));
    }

    private void Choose(ToolItem rod)
    {
        if (Approach.IsPlayerBusy) return;

        // A sunset is large: it is drawn while she walks there.
        IEnumerable<Picture> views = spot.fishListContainer.Look().Select(static view => view.Picture);
        Stage.Pictures.Prepare(views, Stage.Canvases.PixelsPerUnit).LogFailure(Stage.Log);
        int quality = (int)rod.toolData.quality;
        if (Vector2.Distance(Player.Position, Edge) < StopDistance) StartFishing(quality);
        else Player.WalkTo(Edge, () => StartFishing(quality), stopDistance: StopDistance);
    }

    private void StartFishing(int rodQuality)
    {
        Action? onTutorialDone = _onTutorialDone;
        bool hasBegun = GLOBAL.App.LoadMiniGame<FishingMiniGame>(GLOBAL.FishingScene, game =>
        {
            if (onTutorialDone is null) game.Init(spot.fishListContainer, rodQuality);
            else game.InitTutorial(spot.fishListContainer, rodQuality, onTutorialDone);
        });
        if (!hasBegun) return; // something else has taken her away on the way to the water

        _onTutorialDone = null;
        if (Player.Energy >= LivelyEnergy) GLOBAL.SoundLibrary.enterFishing.PlaySound();
    }
}
