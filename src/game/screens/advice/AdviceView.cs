using System.Numerics;
using actor;
using core;
using environment;
using phone;
using tutorial;
using userInterface;

namespace screens;

/// <summary>The banner with what she is told now, over the village or over a panel.</summary>
internal sealed class AdviceView(Kit kit) : Canvas
{
    // What is of use need not be looked up in every frame.
    private const float SecondsBetweenLooks = 0.5f;

    // Over the village it goes when she has read it, and leaves the signs of the houses free. Elsewhere it comes back.
    private const float SecondsOverVillage = 10;

    // Her phone opens by itself only when she has stood still for a moment. Between two taps she is still on her way.
    private const float SecondsAtRest = 1.5f;

    // Beside a phone or a shop's goods there is only so much room, and above it somebody's face.
    private const float SideX = 8, SideY = -414, SideText = 396, FootY = -8;

    // In the mirror she looks at her hair, however long.
    private const float MirrorY = -232;

    private static readonly Type[] s_withRoomBeside =
        [typeof(GamePlayMenu), typeof(ChatPanel), typeof(PhoneUINpc), typeof(DefaultShopPanel), typeof(OutfitShopPanel)];

    // What she has read over the village in this place makes room for the next.
    private readonly HashSet<Advice> _read = [];

    // What she can open by herself, and was of use when she last saw the village. Whoever opens it then need not be told.
    private readonly List<Advice> _due = [];

    private Advice? _told;
    private ContentView? _over;
    private SceneData? _place;
    private float _seconds, _secondsTold, _secondsStill;

    private bool IsRead => _over is HUD && _told is not { Stays: true } && _secondsTold > SecondsOverVillage;

    /// <summary>Over the village she first reads where she is, and a first step comes before it.</summary>
    private bool HasToWait => _over is HUD hud && (hud.NamesPlace || IsStepTold);

    private static bool IsStepTold => SystemLocator.Get<FirstSteps>()!.IsTelling;

    private static bool IsFree => GLOBAL.App.IsAtLeisure && !GLOBAL.InMainMenu && AdviceSystem.IsWelcome;

    private bool IsStill => IsFree && UISystem.Panels.Top is HUD && !UISystem.HasOpenPopUp && !Stage.Input.IsPressed
        && GLOBAL.Player.Locomotion is { Velocity: var way } && way == Vector2.Zero;

    /// <summary>Another life begins: what was read in the last one was not hers.</summary>
    public void Forget()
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

            // What she is told over the village she may have left for something else, and something more urgent may have come up.
            bool isOfUse = isStillThere && told.IsOfUse(top);
            if (!isOfUse && (isStillThere || _over is not HUD)) told.Learn();
            Tell(null, top);
        }
        if (_secondsStill > SecondsAtRest && RideLesson.IsDue(top)) RideLesson.Begin();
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
        if (advice.Panel == typeof(HUD)) return new Hint(kit, advice.Words) { Name = "advice" };

        bool isBeside = s_withRoomBeside.Contains(advice.Panel);
        var banner = new Banner(kit, kit.Icon("quest").Picture, advice.Words, isBeside ? SideText : Banner.WidestText)
        {
            Name = "advice",
            IsTouchable = false,
        };
        float besideY = advice.Panel == typeof(OutfitShopPanel) ? MirrorY : SideY;
        if (isBeside) (banner.Anchor, banner.X, banner.Y) = (Anchor.BottomLeft, SideX, besideY);
        else (banner.Anchor, banner.X, banner.Y) = (Anchor.BottomLeft, SideX, FootY); // at the right pass the answers to what her hand does
        return banner;
    }
}
