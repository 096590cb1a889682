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
/// Water in the village where the player can fish. While the player character is near, the fishing rods in the item bar pulse:
/// tapping one, or dropping it on the water, starts the <see cref="FishingMiniGame"/>. Tapping the water shows a hint.
/// </summary>
public sealed class FishingArea(FishingSpot spot) : Component, ITouchable
{
    private const float ZoneRadius = 7;
    private const float StopDistance = 1;

    // With less energy, there is no sound at the start, because the player character may be too tired to fish.
    private const int LivelyEnergy = 20;

    private static readonly Predicate<ItemData> s_isForWater = static thing => thing is ToolData { toolType: ToolType.Fisher };

    private readonly Sprite _pool = new() { IsEnabled = false };
    private Trigger _zone = null!;
    private Action<ToolItem> _choose = null!;
    private Action? _onTutorialDone;
    private bool _hasLitRods;

    private static IPlayerActor Player => GLOBAL.Player;

    private FishingData Words => Stage.Content.Get<FishingData>(FishingData.Only);
    private Vector2 Edge => spot.at / WorldDrawable.DrawingUnits;

    /// <summary>
    /// Whether the rods can be used: the player character is near, and no cutscene plays, except for the fishing tutorial.
    /// </summary>
    private bool IsOpen =>
        _zone.Inside.Count > 0 && (_onTutorialDone is not null || !GLOBAL.IsScenePlaying);

    public static void Add(Scene scene, FishingSpot spot, UITheme theme)
    {
        SceneObject water = scene.Add("Fishing");
        water.Position = new Vector3(spot.water, 0) / WorldDrawable.DrawingUnits;
        water.Add(
            new Sprite { TouchShape = new Shape.Box(spot.size.X / WorldDrawable.DrawingUnits, spot.size.Y / WorldDrawable.DrawingUnits) });
        FishingArea area = water.Add(new FishingArea(spot));
        water.Add(new WorldButton(theme, "fishing") { HideWhenCutscenePlay = true }).OnClick += area.ShowFishingHint;
    }

    /// <summary>Makes the next game at this water a tutorial, which can't be lost.</summary>
    /// <param name="onTutorialDone">Called when the mini-game has closed. Null cancels the tutorial.</param>
    public void SetTutorial(Action? onTutorialDone) => _onTutorialDone = onTutorialDone;

    /// <summary>
    /// Tells the player how to fish. The player character walks to the water first, because the rods work only there.
    /// </summary>
    public void ShowFishingHint()
    {
        if (TalkInteraction.IsPlayerBusy) return;

        InventorySystem inventory = SystemLocator.InventorySystem;
        if (!inventory.Bag.Pieces.Any(IsRod)) Say(inventory.Count(s_isForWater) > 0 ? Words.rodAtHome : Words.noRod);
        else if (_zone.Inside.Count > 0) Say(Words.howToBegin);
        else Player.WalkTo(Edge, () => Say(Words.howToBegin), stopDistance: StopDistance);
    }

    public bool OnTouch(in Touch touch)
    {
        if (touch is not { Kind: TouchKind.Drop, Dragged: ISlotHolder { Item: ToolItem tool } } || !IsRod(tool)) return false;

        Choose(tool);
        return true;
    }

    protected override void OnCreate()
    {
        _choose = Choose;
        Vector2 shift = (spot.pool - spot.water) / WorldDrawable.DrawingUnits, size = spot.poolSize / WorldDrawable.DrawingUnits;
        _pool.TouchShape = new Shape.Box(size.X, size.Y, shift);
        Object.Add(_pool);
        _zone = Object.Add(new Trigger(new Shape.Circle(ZoneRadius)) { Notices = BodyLayers.Player });
    }

    protected override void OnUpdate()
    {
        _pool.IsEnabled = Stage.Input.Dragged is ISlotHolder { Item: { } thing } && IsRod(thing); // otherwise taps are for walking
        if (!GLOBAL.IsScenePlaying) PlayerBagView.OnScreen?.IsForPlace = s_isForWater;
        if (IsOpen || _hasLitRods) LightRods(IsOpen);
    }

    protected override void OnDisable()
    {
        LightRods(false);
        PlayerBagView.OnScreen?.IsForPlace = null;
    }

    private static bool IsRod(IItem? item) => item is ToolItem { toolData.toolType: ToolType.Fisher };

    /// <summary>
    /// Makes the rods in the item bar usable or not. Called every frame, since items move and the player may buy a rod.
    /// </summary>
    private void LightRods(bool isOn)
    {
        _hasLitRods = isOn;
        if (PlayerBagView.OnScreen is not { } bag) return;

        for (int i = 0; i < bag.Slots.Count; i++) bag.Slots[i].Use = isOn && IsRod(bag.Slots[i].Item) ? _choose : null;
    }

    private void Say(BilingualText words)
    {
        if (!TalkInteraction.IsPlayerBusy) Run(TalkableObject.Say(words));
    }

    private void Choose(ToolItem rod)
    {
        if (TalkInteraction.IsPlayerBusy) return;

        // The backgrounds are large. They are rendered while the player character walks to the water.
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
        if (!hasBegun) return; // another flow has started meanwhile

        _onTutorialDone = null;
        if (Player.Energy >= LivelyEnergy) GLOBAL.SoundLibrary.enterFishing.PlaySound();
    }
}
