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
    private const float SecondsBetweenLooks = 0.5f;

    // Over the village, a hint disappears after this time, since it may cover the signs of houses. Over a panel it stays.
    private const float SecondsOverVillage = 10;

    // How long the player character must stand still before the phone opens by itself. Between two taps, she may still be on her
    // way.
    private const float SecondsAtRest = 1.5f;

    // Position and width beside a phone or the goods of a shop, where there is little room below the shopkeeper's face.
    private const float SideX = 8, SideY = -414, SideText = 396, FootY = -8;

    // Position in a clothes shop: lower, so that even long hair on the dummy stays visible.
    private const float MirrorY = -232;

    private static readonly Type[] s_withRoomBeside =
        [typeof(GamePlayMenu), typeof(ChatPanel), typeof(PhoneUINpc), typeof(DefaultShopPanel), typeof(OutfitShopPanel)];

    // Hints that the player has read over the village at this location. They make room for the next ones.
    private readonly HashSet<Advice> _read = [];

    // Hints that recommend a panel and were useful when the village was last visible. Opening their panel marks them as known.
    private readonly List<Advice> _due = [];

    private Advice? _told;
    private ContentView? _over;
    private SceneData? _place;
    private float _seconds, _secondsTold, _secondsStill;

    private bool IsRead => _over is HUD && _told is not { Stays: true } && _secondsTold > SecondsOverVillage;

    /// <summary>
    /// Whether the hint waits: over the village, the name of the place and the guide for the first days come first.
    /// </summary>
    private bool HasToWait => _over is HUD hud && (hud.NamesPlace || IsStepTold);

    private static bool IsStepTold => SystemLocator.Get<FirstSteps>()!.IsTelling;

    private static bool IsFree => GLOBAL.App.IsIdle && !GLOBAL.InMainMenu && AdviceSystem.IsAllowed;

    private bool IsStill => IsFree && UISystem.Panels.Top is HUD && !UISystem.HasOpenPopUp && !Stage.Input.IsPressed
        && GLOBAL.Player.Locomotion is { Velocity: var way } && way == Vector2.Zero;

    /// <summary>Removes the hint and forgets which ones were read. Call when another game begins.</summary>
    public void Reset()
    {
        _read.Clear();
        _due.Clear();
        (_told, _over, _place, Children) = (null, null, null, []);
    }

    protected override void OnUpdate()
    {
        bool isSeen = UISystem.Panels.Top == _over && IsFree && !UISystem.HasOpenPopUp && !HasToWait;
        Root.IsVisible = _told is not null && !IsRead && isSeen;
        if (Root.IsVisible) _secondsTold += Stage.DeltaSeconds;
        _seconds += Stage.DeltaSeconds;
        _secondsStill = IsStill ? _secondsStill + Stage.DeltaSeconds : 0;
        if (_seconds < SecondsBetweenLooks) return;

        _seconds = 0;
        if (IsFree && UISystem.Panels.Top is { } top) Look(top);
    }

    private void Look(ContentView top)
    {
        if (GLOBAL.CurrentScene != _place) _read.Clear();
        if (top is HUD)
        {
            _due.Clear();
            _due.AddRange(Advice.All.Where(advice => advice.LeadsTo is not null && !advice.IsKnown && advice.IsOfUse(top)));
        }
        foreach (Advice advice in _due)
        {
            if (advice.LeadsTo == top.GetType()) advice.Learn();
        }
        if (_told is { } told)
        {
            if (IsRead && _read.Add(told)) told.CountReading();
            bool isStillThere = top == _over && GLOBAL.CurrentScene == _place;
            if (isStillThere && told == FindNext(top)) return;

            // A hint that has lost its use counts as known. Not if a more urgent one has come up, or if the player has left the
            // village for something else.
            bool isOfUse = isStillThere && told.IsOfUse(top);
            if (!isOfUse && (isStillThere || _over is not HUD)) told.Learn();
            Tell(null, top);
        }
        if (_secondsStill > SecondsAtRest && RideTutorial.IsDue(top)) RideTutorial.Begin();
        else Tell(FindNext(top), top);
    }

    private Advice? FindNext(ContentView top) => top is HUD && IsStepTold
        ? null
        : Advice.All.FirstOrDefault(advice => !advice.IsKnown && !_read.Contains(advice) && advice.IsOfUse(top));

    private void Tell(Advice? advice, ContentView over)
    {
        (_told, _over, _place, _secondsTold) = (advice, over, GLOBAL.CurrentScene, 0);
        Children = advice is null ? [] : [BannerFor(advice)];
    }

    private Banner BannerFor(Advice advice)
    {
        if (advice.Panel == typeof(HUD)) return new Hint(theme, advice.Words) { Name = "advice" };

        bool isBeside = s_withRoomBeside.Contains(advice.Panel);
        var banner = new Banner(theme, theme.Icon("quest").Picture, advice.Words, isBeside ? SideText : Banner.WidestText)
        {
            Name = "advice",
            IsTouchable = false,
        };
        float besideY = advice.Panel == typeof(OutfitShopPanel) ? MirrorY : SideY;
        if (isBeside) (banner.Anchor, banner.X, banner.Y) = (Anchor.BottomLeft, SideX, besideY);
        else (banner.Anchor, banner.X, banner.Y) = (Anchor.BottomLeft, SideX, FootY); // notifications are at the right
        return banner;
    }
}
