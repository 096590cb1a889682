namespace core;

/// <summary>Plays the cutscenes of the story.</summary>
public interface IScenePlayer
{
    bool IsPlaying { get; }
}
