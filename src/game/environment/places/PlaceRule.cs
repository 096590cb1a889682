using core;
using rules;

namespace environment;

/// <summary>True in this place or, if <paramref name="isInside"/> is false, in all others.</summary>
public sealed record PlaceRule(SceneData scene, bool isInside = true) : Rule
{
    public override bool Evaluate() => (GLOBAL.CurrentScene == scene) == isInside;
}
