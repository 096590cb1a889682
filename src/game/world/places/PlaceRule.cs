using core;
using rules;

namespace environment;

/// <summary>She is in this place, or anywhere else.</summary>
public sealed record PlaceRule(SceneData scene, bool isThere = true) : Rule
{
    public override bool Evaluate() => (GLOBAL.CurrentScene == scene) == isThere;
}
