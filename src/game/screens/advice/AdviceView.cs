using System.Numerics;
using actor;
using core;
using environment;
using phone;
using tutorial;
using userInterface;

namespace screens;

/// <summary>Shows the current hint as a banner, over the village or over a panel.</summary>
internal sealed class AdviceView(UITheme theme) : Canvas
{
    // Interval between two searches for useful hints.
    private const float CheckIntervalSeconds = 0.5f;

    // Over the village, a hint disappears after this time, since it may cover the signs of houses. Over a panel it stays.
    private const float MaxSecondsOverVillage = 10;

    // How long the player character must stand still before the phone opens by itself. Between two taps, she may still be on her
    // way.
    private const float MinStandingSeconds = 1.5f;

    // Distance from the left edge of the screen. All Y positions are distances from its lower edge.
    private const float SideX = 8;

    // Position and width beside a phone or the goods of a shop, where there is little room below the shopkeeper's face.
    private const float SideY = -414, SideTextWidth = 396;

    // Position in a clothes shop: lower, so that even long hair on the dummy stays visible.
    private const float ClothesShopY = -232;

    // Position over other panels.
    private const float BottomY = -8;

    private static readonly Type[] s_panelsWithSpaceBeside =
        [typeof(GamePlayMenu), typeof(ChatPanel), typeof(PhoneUINpc), typeof(DefaultShopPanel), typeof(OutfitShopPanel)];

    // Hints that the player has read over the village at this location. They make room for the next ones.
    private readonly HashSet<Advice> _readHints = [];

    // Hints that recommend a panel and were useful when the village was last visible. Opening their panel marks them as known.
    private readonly List<Advice> _recommendingHints = [];

    private Advice? _shownHint;
    private ContentView? _panel;
    private SceneData? _place;
    private float _secondsSinceCheck, _secondsShown, _secondsStanding;

    private bool IsRead => _panel is HUD && _shownHint is not { StaysVisible: true } && _secondsShown > MaxSecondsOverVillage;

    /// <summary>
    /// Whether the hint waits: over the village, the name of the place and the guide for the first days come first.
    /// </summary>
    private bool HasToWait => _panel is HUD hud && (hud.ShowsPlaceName || IsFirstStepShown);

    private static bool IsFirstStepShown => SystemLocator.Get<FirstSteps>()!.HasBanner;

    private static bool CanShowHints => GLOBAL.App.IsIdle && !GLOBAL.InMainMenu && AdviceSystem.IsAllowed;

    private bool IsPlayerStanding => CanShowHints && UISystem.Panels.Top is HUD && !UISystem.HasOpenPopUp && !Stage.Input.IsPressed
        && GLOBAL.Player.Locomotion is { Velocity: var velocity } && velocity == Vector2.Zero;

    /// <summary>Removes the hint and forgets which ones were read. Call when another game begins.</summary>
    public void Reset()
    {
        _readHints.Clear();
        _recommendingHints.Clear();
        _shownHint = null;
        _panel = null;
        _place = null;
        Children = [];
    }

    protected override void OnUpdate()
    {
        bool isPanelVisible = UISystem.Panels.Top == _panel && CanShowHints && !UISystem.HasOpenPopUp && !HasToWait;
        Root.IsVisible = _shownHint is not null && !IsRead && isPanelVisible;
        if (Root.IsVisible) _secondsShown += Stage.DeltaSeconds;
        _secondsSinceCheck += Stage.DeltaSeconds;
        _secondsStanding = IsPlayerStanding ? _secondsStanding + Stage.DeltaSeconds : 0;
        if (_secondsSinceCheck < CheckIntervalSeconds) return;

        _secondsSinceCheck = 0;
        if (CanShowHints && UISystem.Panels.Top is { } top) UpdateHint(top);
    }

    private void UpdateHint(ContentView top)
    {
        if (GLOBAL.CurrentScene != _place) _readHints.Clear();
        UpdateRecommendations(top);
        if (_shownHint is { } shown)
        {
            if (IsRead && _readHints.Add(shown)) shown.CountReading();
            bool isSamePanelAndPlace = top == _panel && GLOBAL.CurrentScene == _place;
            if (isSamePanelAndPlace && shown == FindNext(top)) return;

            // A hint that has lost its use counts as known. Not if a more urgent one has come up, or if the player has left the
            // village for something else.
            bool isUseful = isSamePanelAndPlace && shown.IsUseful(top);
            if (!isUseful && (isSamePanelAndPlace || _panel is not HUD)) shown.MarkAsKnown();
            ShowHint(null, top);
        }
        if (_secondsStanding > MinStandingSeconds && RideTutorial.IsDue(top)) RideTutorial.Begin();
        else ShowHint(FindNext(top), top);
    }

    /// <summary>Marks the hints as known whose recommended panel the player has opened.</summary>
    private void UpdateRecommendations(ContentView top)
    {
        if (top is HUD)
        {
            _recommendingHints.Clear();
            _recommendingHints.AddRange(Advice.All.Where(advice =>
                advice.RecommendedPanel is not null && !advice.IsKnown && advice.IsUseful(top)));
        }
        foreach (Advice advice in _recommendingHints)
        {
            if (advice.RecommendedPanel == top.GetType()) advice.MarkAsKnown();
        }
    }

    private Advice? FindNext(ContentView top) => top is HUD && IsFirstStepShown
        ? null
        : Advice.All.FirstOrDefault(advice => !advice.IsKnown && !_readHints.Contains(advice) && advice.IsUseful(top));

    private void ShowHint(Advice? advice, ContentView panel)
    {
        _shownHint = advice;
        _secondsShown = 0;
        _panel = panel;
        _place = GLOBAL.CurrentScene;
        Children = advice is null ? [] : [CreateBanner(advice)];
    }

    private Banner CreateBanner(Advice advice)
    {
        if (advice.Panel == typeof(HUD)) return new Hint(theme, advice.Text) { Name = "advice" };

        bool isBeside = s_panelsWithSpaceBeside.Contains(advice.Panel);
        float y = isBeside ? SideY : BottomY;
        if (advice.Panel == typeof(OutfitShopPanel)) y = ClothesShopY;
        return new Banner(theme, theme.Icon("quest").Picture, advice.Text, isBeside ? SideTextWidth : Banner.MaxTextWidth)
        {
            Name = "advice",
            Anchor = Anchor.BottomLeft, // notifications are at the right
            X = SideX,
            Y = y,
            IsTouchable = false,
        };
    }
}
