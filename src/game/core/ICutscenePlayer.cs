namespace core;

/// <summary>Plays the cutscenes of the story.</summary>
public interface ICutscenePlayer
{
    bool IsPlaying { get; }
}
