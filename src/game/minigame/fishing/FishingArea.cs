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
/// Water in the village where the player can fish. Dropping a fishing rod on the water starts the <see cref="FishingMiniGame"/>. So
/// does tapping one in the item bar while the player character is near: the rods then pulse. Tapping the water tells how to fish.
/// </summary>
public sealed class FishingArea(FishingSpot spot) : Component, ITouchable
{
    // Distance from the center of the water at which the fishing rods in the item bar can be tapped.
    private const float NearRadius = 7;

    // Distance from the place to fish at which the player character stops.
    private const float StopDistance = 1;

    // With less energy, there is no sound at the start, because the player character may be too tired to fish.
    private const int MinSoundEnergy = 20;

    private static readonly Predicate<ItemData> s_isFishingRod = static itemData => itemData is ToolData { toolType: ToolType.Fisher };

    private readonly Sprite _dropArea = new() { IsEnabled = false };
    private Trigger _nearTrigger = null!;
    private Action<ToolItem> _onRodTapped = null!;
    private Action? _onTutorialDone;
    private bool _areRodsTappable;

    private static IPlayerActor Player => GLOBAL.Player;

    private FishingData Texts => Stage.Content.Get<FishingData>(FishingData.AssetName);
    private Vector2 StandPosition => spot.at / WorldDrawable.DrawingUnits;

    /// <summary>
    /// Whether tapping a rod in the item bar starts the game: the player character is near, and no cutscene plays, except for the
    /// fishing tutorial.
    /// </summary>
    private bool CanTapRods => _nearTrigger.Inside.Count > 0 && (_onTutorialDone is not null || !GLOBAL.IsScenePlaying);

    public static void Add(Scene scene, FishingSpot spot, UITheme theme)
    {
        SceneObject waterObject = scene.Add("Fishing");
        waterObject.Position = new Vector3(spot.water, 0) / WorldDrawable.DrawingUnits;
        Vector2 size = spot.size / WorldDrawable.DrawingUnits;
        waterObject.Add(new Sprite { TouchShape = new Shape.Box(size.X, size.Y) });
        FishingArea area = waterObject.Add(new FishingArea(spot));
        waterObject.Add(new WorldButton(theme, "fishing") { HideWhenCutscenePlay = true }).OnClick += area.ShowFishingHint;
    }

    /// <summary>Makes the next game at this water a tutorial, which can't be lost.</summary>
    /// <param name="onTutorialDone">Called when the mini-game has closed. Null cancels the tutorial.</param>
    public void SetTutorial(Action? onTutorialDone) => _onTutorialDone = onTutorialDone;

    /// <summary>
    /// Tells the player how to fish. If there is a rod in the bag, the player character walks to the water first, where tapping the rod
    /// starts the game.
    /// </summary>
    public void ShowFishingHint()
    {
        if (GLOBAL.IsPlayerBusy) return;

        InventorySystem inventory = SystemLocator.InventorySystem;
        if (!inventory.Bag.Items.Any(IsRod)) ShowLine(inventory.Count(s_isFishingRod) > 0 ? Texts.rodAtHome : Texts.noRod);
        else if (_nearTrigger.Inside.Count > 0) ShowLine(Texts.howToBegin);
        else Player.WalkTo(StandPosition, () => ShowLine(Texts.howToBegin), stopDistance: StopDistance);
    }

    public bool OnTouch(in Touch touch)
    {
        if (touch is not { Kind: TouchKind.Drop, Dragged: ISlotHolder { Item: ToolItem tool } } || !IsRod(tool)) return false;

        UseRod(tool);
        return true;
    }

    protected override void OnCreate()
    {
        _onRodTapped = UseRod;
        Vector2 offset = (spot.pool - spot.water) / WorldDrawable.DrawingUnits;
        Vector2 size = spot.poolSize / WorldDrawable.DrawingUnits;
        _dropArea.TouchShape = new Shape.Box(size.X, size.Y, offset);
        Object.Add(_dropArea);
        _nearTrigger = Object.Add(new Trigger(new Shape.Circle(NearRadius)) { DetectedLayers = BodyLayers.Player });
    }

    protected override void OnUpdate()
    {
        _dropArea.IsEnabled = Stage.Input.Dragged is ISlotHolder { Item: { } item } && IsRod(item); // otherwise taps are for walking
        if (!GLOBAL.IsScenePlaying) PlayerBagView.OnScreen?.IsUsedHere = s_isFishingRod;
        if (CanTapRods || _areRodsTappable) SetRodsTappable(CanTapRods);
    }

    protected override void OnDisable()
    {
        SetRodsTappable(false);
        PlayerBagView.OnScreen?.IsUsedHere = null;
    }

    private static bool IsRod(IItem? item) => item is ToolItem { toolData.toolType: ToolType.Fisher };

    /// <summary>
    /// Sets whether tapping a rod in the item bar starts the game. Called every frame while it does, since items move and the player may
    /// buy a rod.
    /// </summary>
    private void SetRodsTappable(bool areTappable)
    {
        _areRodsTappable = areTappable;
        if (PlayerBagView.OnScreen is not { } bag) return;

        for (int i = 0; i < bag.Slots.Count; i++) bag.Slots[i].ToolTapped = areTappable && IsRod(bag.Slots[i].Item) ? _onRodTapped : null;
    }

    private void ShowLine(BilingualText text)
    {
        if (!GLOBAL.IsPlayerBusy) Run(TalkableObject.ShowLine(text));
    }

    private void UseRod(ToolItem rod)
    {
        if (GLOBAL.IsPlayerBusy) return;

        // The backgrounds are large. They are rendered while the player character walks to the water.
        IEnumerable<Picture> views = spot.fishListContainer.GetBackground().Select(static view => view.Picture);
        Stage.Pictures.Prepare(views, Stage.Canvases.PixelsPerUnit).LogFailure(Stage.Log);
        int quality = (int)rod.toolData.quality;
        if (Vector2.Distance(Player.Position, StandPosition) < StopDistance) StartFishing(quality);
        else Player.WalkTo(StandPosition, () => StartFishing(quality), stopDistance: StopDistance);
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
        if (Player.Energy >= MinSoundEnergy) GLOBAL.SoundLibrary.enterFishing.PlaySound();
    }
}
