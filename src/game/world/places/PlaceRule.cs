using core;
using rules;

namespace environment;

/// <summary>She is in this place.</summary>
public sealed record PlaceRule(SceneData scene) : Rule
{
    public override bool Evaluate() => GLOBAL.CurrentScene == scene;
}
