using core;
using time;

namespace environment;

/// <summary>
/// Lets things of a place be there only at their hours, or only when a story has brought them: a cat that spends the
/// afternoon elsewhere. Nobody ever sees one come or go, but for what a scene has just told of.
/// </summary>
internal sealed class Visits(IReadOnlyList<(PlaceThing Thing, SceneObject Place)> visitors) : Component
{
    // World units: a whole cat is out of sight then.
    private const float Margin = 2;

    private readonly bool[] _isWelcome = new bool[visitors.Count];
    private bool _hasSceneBegun;

    protected override void OnEnable()
    {
        GameEvents.TimeChanged += RefreshUnseen;
        LookUpStories();
        for (int i = 0; i < visitors.Count; i++) Refresh(i);
    }

    protected override void OnUpdate()
    {
        bool isScenePlaying = GLOBAL.IsScenePlaying;
        if (_hasSceneBegun && !isScenePlaying) LookUpStories();
        _hasSceneBegun = isScenePlaying;
    }

    protected override void OnDisable() => GameEvents.TimeChanged -= RefreshUnseen;

    private void LookUpStories()
    {
        for (int i = 0; i < visitors.Count; i++)
        {
            if (_isWelcome[i] == visitors[i].Thing.IsWelcome) continue;

            _isWelcome[i] = !_isWelcome[i];
            Refresh(i);
        }
    }

    private void RefreshUnseen()
    {
        Rect seen = Stage.World.View.Area.Inset(-Margin);
        for (int i = 0; i < visitors.Count; i++)
        {
            if (!seen.Contains(visitors[i].Place.Foot)) Refresh(i);
        }
    }

    private void Refresh(int i) => visitors[i].Place.IsActive = _isWelcome[i] && visitors[i].Thing.IsThereAt(Time.Now);
}
