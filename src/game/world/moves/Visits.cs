using System.Numerics;
using actor;
using core;
using cutscene;
using time;
using userInterface;

namespace environment;

/// <summary>
/// Lets things of a place be there only at their hours, in their weather, or when a story has brought them: a cat that spends
/// the afternoon elsewhere. Nobody ever sees one come or go, but for what a scene has just told of, what somebody brings along, and
/// the washing: when it begins to rain somebody shouts and runs.
/// </summary>
internal sealed class Visits(IReadOnlyList<(PlaceThing Thing, SceneObject Place)> visitors) : Component
{
    // World units: a whole cat is out of sight then.
    private const float Margin = 2;

    // When it is suddenly so much later she has worked, studied or slept, and seen something else meanwhile.
    private const int MinutesAway = 15;

    private const float ShoutHeight = 4;
    private const float TakingInSeconds = 0.7f;

    private readonly bool[] _isWelcome = new bool[visitors.Count];
    private Time _lastLook;

    protected override void OnEnable()
    {
        GameEvents.TimeChanged += LookAgain;
        GameEvents.DayStarted += RefreshAll;
        GameEvents.SceneChanged += RefreshAll; // now everybody is where he waits for her
        SystemLocator.Get<CutsceneSystem>()?.CutsceneEnded += LookUpStories;
        LookUpStories();
        RefreshAll();
        _lastLook = Time.Now;
    }

    protected override void OnDisable()
    {
        GameEvents.TimeChanged -= LookAgain;
        GameEvents.DayStarted -= RefreshAll;
        GameEvents.SceneChanged -= RefreshAll;
        SystemLocator.Get<CutsceneSystem>()?.CutsceneEnded -= LookUpStories;
        Stage.Tweens.Stop(this);
    }

    private void LookUpStories()
    {
        for (int i = 0; i < visitors.Count; i++)
        {
            if (_isWelcome[i] == visitors[i].Thing.IsWelcome) continue;

            _isWelcome[i] = !_isWelcome[i];
            Refresh(i);
        }
    }

    private void LookAgain()
    {
        if (_lastLook.MinutesUntil(Time.Now) >= MinutesAway) RefreshAll();
        else RefreshUnseen();
        _lastLook = Time.Now;
    }

    /// <summary>She has just come, has slept here, or looks up from something else.</summary>
    private void RefreshAll()
    {
        for (int i = 0; i < visitors.Count; i++) Refresh(i);
    }

    private void RefreshUnseen()
    {
        Rect seen = Stage.World.View.Area.Inset(-Margin);
        for (int i = 0; i < visitors.Count; i++)
        {
            (PlaceThing thing, SceneObject place) = visitors[i];
            if (thing.broughtBy is not null || !seen.Contains(place.Foot)) Refresh(i);
            else if (place.IsActive && thing.shout != "" && !SystemLocator.RainState.Is(thing.weather)) TakeIn(thing, place);
        }
    }

    /// <summary>It is drawn together along its line, and gone.</summary>
    private void TakeIn(PlaceThing thing, SceneObject place)
    {
        if (place.LocalScale != Vector2.One) return; // somebody is at it already

        SceneObject air = Object.AddChild("shout");
        air.Position = place.Position + new Vector3(0, ShoutHeight, 0);
        air.Add(new FloatingSpawner(Stage.Kit)).Emit(thing.shout, sound: null);
        float half = thing.picture.Bounds.Width / 2 / Thing.DrawingUnits, middle = place.Position.X;
        Stage.Tweens.Run(1, 0, TakingInSeconds, Draw).With(Ease.InOut).Named(this).Then(() =>
        {
            place.IsActive = false;
            Draw(1);
        });

        void Draw(float width)
        {
            place.LocalScale = new Vector2(width, 1);
            place.Position = place.Position with { X = middle - half * (1 - width) };
        }
    }

    private void Refresh(int i) => visitors[i].Place.IsActive = _isWelcome[i] && visitors[i].Thing.IsThereAt(Time.Now);
}
