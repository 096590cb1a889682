using System.Numerics;
using actor;
using core;
using cutscene;
using time;
using userInterface;

namespace environment;

/// <summary>
/// Shows objects of a place only at their hours, in their weather or while their rules hold. An object never appears or
/// disappears in view, with three exceptions: after a cutscene, if a villager brings or takes it, and laundry that is taken in
/// when it starts to rain.
/// </summary>
internal sealed class ConditionalObjects(IReadOnlyList<(PlaceObject Thing, SceneObject Place)> visitors) : Component
{
    // Margin around the view, in world units. It is large enough for the whole picture of a cat or another small object.
    private const float Margin = 2;

    // After a time jump of this length, objects may change in view: the player has worked, studied or slept, and has seen another
    // screen meanwhile.
    private const int MinutesAway = 15;

    private const float ShoutHeight = 4;
    private const float TakingInSeconds = 0.7f;

    private readonly bool[] _isAllowed = new bool[visitors.Count];
    private Time _lastUpdate;

    protected override void OnEnable()
    {
        GameEvents.TimeChanged += OnTimeChanged;
        GameEvents.DayStarted += RefreshAll;
        GameEvents.SceneChanged += RefreshAll; // villagers are at their places now
        SystemLocator.Get<CutsceneSystem>()?.CutsceneEnded += EvaluateRules;
        EvaluateRules();
        RefreshAll();
        _lastUpdate = Time.Now;
    }

    protected override void OnDisable()
    {
        GameEvents.TimeChanged -= OnTimeChanged;
        GameEvents.DayStarted -= RefreshAll;
        GameEvents.SceneChanged -= RefreshAll;
        SystemLocator.Get<CutsceneSystem>()?.CutsceneEnded -= EvaluateRules;
        Stage.Tweens.Stop(this);
    }

    private void EvaluateRules()
    {
        for (int i = 0; i < visitors.Count; i++)
        {
            if (_isAllowed[i] == visitors[i].Thing.IsPresent) continue;

            _isAllowed[i] = !_isAllowed[i];
            Refresh(i);
        }
    }

    private void OnTimeChanged()
    {
        if (_lastUpdate.MinutesUntil(Time.Now) >= MinutesAway) RefreshAll();
        else RefreshUnseen();
        _lastUpdate = Time.Now;
    }

    /// <summary>Updates all objects, even those in view.</summary>
    private void RefreshAll()
    {
        for (int i = 0; i < visitors.Count; i++) Refresh(i);
    }

    private void RefreshUnseen()
    {
        Rect seen = Stage.World.View.Area.Inset(-Margin);
        for (int i = 0; i < visitors.Count; i++)
        {
            (PlaceObject thing, SceneObject place) = visitors[i];
            if (thing.broughtBy is not null || !seen.Contains(place.Foot)) Refresh(i);
            else if (place.IsActive && thing.shout != "" && !SystemLocator.RainState.Is(thing.weather)) TakeIn(thing, place);
        }
    }

    /// <summary>Removes laundry in view: shows the shout, and shrinks the picture along the line until it is gone.</summary>
    private void TakeIn(PlaceObject thing, SceneObject place)
    {
        if (place.LocalScale != Vector2.One) return; // already being removed

        SceneObject air = Object.AddChild("shout");
        air.Position = place.Position + new Vector3(0, ShoutHeight, 0);
        air.Add(new FloatingSpawner(Stage.Theme)).Emit(thing.shout, sound: null);
        float half = thing.picture.Bounds.Width / 2 / WorldDrawable.DrawingUnits, middle = place.Position.X;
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

    private void Refresh(int i) => visitors[i].Place.IsActive = _isAllowed[i] && visitors[i].Thing.IsThereAt(Time.Now);
}
