using System.Numerics;
using actor;
using core;
using environment;
using phone;
using tutorial;
using userInterface;

namespace screens;

/// <summary>Shows the current advice as a banner, over the village or over a panel.</summary>
internal sealed class AdviceView(UITheme theme) : Canvas
{
    // Interval between two searches for useful advice.
    private const float CheckIntervalSeconds = 0.5f;

    // Over the village, advice disappears after this time, since it may cover the signs of houses. Over a panel it stays.
    private const float MaxSecondsOverVillage = 10;

    // How long the player character must stand still before the phone opens for the ride tutorial. Between two taps, she may still be
    // on her way.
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

    // Advice that the player has read over the village in this place. It isn't repeated there, so other advice can follow.
    private readonly HashSet<Advice> _readAdvice = [];

    // Advice that recommends a panel and was useful when the village was last visible. Opening that panel marks it as known.
    private readonly List<Advice> _recommendations = [];

    private Advice? _shownAdvice;

    // Where the shown advice was chosen.
    private ContentView? _advicePanel;
    private SceneData? _advicePlace;

    private float _secondsSinceCheck, _secondsShown, _secondsStanding;

    private bool IsRead =>
        _advicePanel is HUD && _shownAdvice is not { StaysVisible: true } && _secondsShown > MaxSecondsOverVillage;

    /// <summary>
    /// Whether the advice waits: over the village, the name of the place and the guide for the first days come first.
    /// </summary>
    private bool HasToWait => _advicePanel is HUD hud && (hud.ShowsPlaceName || IsFirstStepShown);

    private static bool IsFirstStepShown => SystemLocator.Get<FirstSteps>()!.HasBanner;

    private static bool CanShowAdvice => GLOBAL.App.IsIdle && !GLOBAL.InMainMenu && AdviceSystem.IsAllowed;

    private bool IsPlayerStanding => CanShowAdvice && UISystem.Panels.Top is HUD && !UISystem.HasOpenPopUp && !Stage.Input.IsPressed
        && GLOBAL.Player.Locomotion is { Velocity: var velocity } && velocity == Vector2.Zero;

    /// <summary>Removes the advice and forgets what the player has read. Call when another game begins.</summary>
    public void Reset()
    {
        _readAdvice.Clear();
        _recommendations.Clear();
        _shownAdvice = null;
        _advicePanel = null;
        _advicePlace = null;
        Children = [];
    }

    protected override void OnUpdate()
    {
        bool isPanelVisible = UISystem.Panels.Top == _advicePanel && CanShowAdvice && !UISystem.HasOpenPopUp && !HasToWait;
        Root.IsVisible = _shownAdvice is not null && !IsRead && isPanelVisible;
        if (Root.IsVisible) _secondsShown += Stage.DeltaSeconds;
        _secondsSinceCheck += Stage.DeltaSeconds;
        _secondsStanding = IsPlayerStanding ? _secondsStanding + Stage.DeltaSeconds : 0;
        if (_secondsSinceCheck < CheckIntervalSeconds) return;

        _secondsSinceCheck = 0;
        if (CanShowAdvice && UISystem.Panels.Top is { } top) UpdateAdvice(top);
    }

    private void UpdateAdvice(ContentView top)
    {
        if (GLOBAL.CurrentScene != _advicePlace) _readAdvice.Clear();
        UpdateRecommendations(top);
        CountReading();
        RemoveOutdatedAdvice(top);
        if (_shownAdvice is not null) return;

        bool isRideTutorialDue = _secondsStanding > MinStandingSeconds && RideTutorial.IsDue(top);
        if (isRideTutorialDue) RideTutorial.Begin();
        else Show(FindNext(top), top);
    }

    /// <summary>Marks advice as known if the player has opened the panel that it recommends.</summary>
    private void UpdateRecommendations(ContentView top)
    {
        if (top is HUD)
        {
            _recommendations.Clear();
            _recommendations.AddRange(Advice.All.Where(advice =>
                advice.RecommendedPanel is not null && !advice.IsKnown && advice.IsUseful(top)));
        }
        foreach (Advice advice in _recommendations)
        {
            if (advice.RecommendedPanel == top.GetType()) advice.MarkAsKnown();
        }
    }

    private void CountReading()
    {
        if (_shownAdvice is { } shown && IsRead && _readAdvice.Add(shown)) shown.CountReading();
    }

    /// <summary>
    /// Removes the shown advice, unless it is still the most urgent. It counts as known if the situation that it was for is over: the
    /// player has followed it, or has closed its panel.
    /// </summary>
    private void RemoveOutdatedAdvice(ContentView top)
    {
        if (_shownAdvice is not { } shown) return;

        bool isSamePanelAndPlace = top == _advicePanel && GLOBAL.CurrentScene == _advicePlace;
        if (isSamePanelAndPlace && shown == FindNext(top)) return;

        // The player may have opened a panel or gone to another place for a reason that has nothing to do with the advice.
        bool hasLeftVillage = _advicePanel is HUD && !isSamePanelAndPlace;
        bool isStillUseful = isSamePanelAndPlace && shown.IsUseful(top);
        if (!hasLeftVillage && !isStillUseful) shown.MarkAsKnown();
        Show(null, top);
    }

    private Advice? FindNext(ContentView top) => top is HUD && IsFirstStepShown
        ? null
        : Advice.All.FirstOrDefault(advice => !advice.IsKnown && !_readAdvice.Contains(advice) && advice.IsUseful(top));

    private void Show(Advice? advice, ContentView panel)
    {
        _shownAdvice = advice;
        _secondsShown = 0;
        _advicePanel = panel;
        _advicePlace = GLOBAL.CurrentScene;
        Children = advice is null ? [] : [CreateBanner(advice)];
    }

    private Banner CreateBanner(Advice advice)
    {
        if (advice.Panel == typeof(HUD)) return new TaskBanner(theme, advice.Text) { Name = "advice" };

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
