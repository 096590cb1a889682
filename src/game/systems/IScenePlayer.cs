namespace core;

/// <summary>Whoever plays the scenes of her story.</summary>
public interface IScenePlayer
{
    /// <summary>She is in the middle of one.</summary>
    bool IsPlaying { get; }
}
