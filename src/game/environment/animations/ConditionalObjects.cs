using System.Numerics;
using actor;
using core;
using cutscene;
using time;
using userInterface;

namespace environment;

/// <summary>
/// Shows objects of a place only at their hours, in their weather or while their rules hold. While the player watches, an object
/// doesn't appear or disappear, with two exceptions: if a villager brings or takes it, and laundry that is taken in when it
/// starts to rain. Objects may also change after a cutscene, a night or a jump in time.
/// </summary>
internal sealed class ConditionalObjects(IReadOnlyList<(PlaceObject Object, SceneObject SceneObject)> objects) : Component
{
    // Margin around the view, in world units. It is large enough for the whole picture of a cat or another small object.
    private const float Margin = 2;

    // After a time jump of this length, objects may change in view: the player has worked, studied or slept, and has seen another
    // screen meanwhile.
    private const int MinTimeJumpMinutes = 15;

    private const float ShoutHeight = 4;
    private const float RemovalSeconds = 0.7f;

    private readonly bool[] _isAllowed = new bool[objects.Count];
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
        for (int i = 0; i < objects.Count; i++)
        {
            if (_isAllowed[i] == objects[i].Object.AreRulesMet) continue;

            _isAllowed[i] = !_isAllowed[i];
            Refresh(i);
        }
    }

    private void OnTimeChanged()
    {
        if (_lastUpdate.MinutesUntil(Time.Now) >= MinTimeJumpMinutes) RefreshAll();
        else RefreshOutOfView();
        _lastUpdate = Time.Now;
    }

    /// <summary>Updates all objects, even those in view.</summary>
    private void RefreshAll()
    {
        for (int i = 0; i < objects.Count; i++) Refresh(i);
    }

    /// <summary>Updates the objects that the player can't see, and those that may change in view.</summary>
    private void RefreshOutOfView()
    {
        Rect visibleArea = Stage.World.View.Area.Inset(-Margin);
        for (int i = 0; i < objects.Count; i++)
        {
            (PlaceObject placeObject, SceneObject sceneObject) = objects[i];
            bool mayChangeNow = placeObject.broughtBy is not null || !visibleArea.Contains(sceneObject.Position2D);
            bool isTakenIn = sceneObject.IsActive && placeObject.shout != "" && !SystemLocator.RainState.Is(placeObject.weather);
            if (mayChangeNow) Refresh(i);
            else if (isTakenIn) RemoveInView(placeObject, sceneObject);
        }
    }

    /// <summary>Removes laundry in view: shows the shout, and shrinks the picture along the line until it is gone.</summary>
    private void RemoveInView(PlaceObject placeObject, SceneObject sceneObject)
    {
        if (sceneObject.LocalScale != Vector2.One) return; // already being removed

        SceneObject textAnchor = Object.AddChild("shout");
        textAnchor.Position = sceneObject.Position + new Vector3(0, ShoutHeight, 0);
        textAnchor.Add(new FloatingSpawner(Stage.Theme)).Emit(placeObject.shout, sound: null);
        float centerX = sceneObject.Position.X;
        float halfWidth = placeObject.picture.Bounds.Width / 2 / WorldDrawable.DrawingUnits;
        Stage.Tweens.Run(1, 0, RemovalSeconds, SetWidth).With(Ease.InOut).Named(this).Then(() =>
        {
            sceneObject.IsActive = false;
            SetWidth(1); // for when it is put out again
        });

        void SetWidth(float width)
        {
            sceneObject.LocalScale = new Vector2(width, 1);
            sceneObject.Position = sceneObject.Position with { X = centerX - halfWidth * (1 - width) };
        }
    }

    private void Refresh(int i) => objects[i].SceneObject.IsActive = _isAllowed[i] && objects[i].Object.IsPresentAt(Time.Now);
}
