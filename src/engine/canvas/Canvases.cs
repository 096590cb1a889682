namespace engine;

/// <summary>All canvases, lowest first: lays them out and draws them after everything else has moved.</summary>
public sealed class Canvases(Stage stage)
{
    private long _laidOut;

    internal void LayOut() => _laidOut = stage.StepCount;
    internal void Draw(DrawList list) => list.Blend = _laidOut > 0 ? Blend.Normal : list.Blend;
}
