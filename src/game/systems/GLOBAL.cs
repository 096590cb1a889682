namespace core;

/// <summary>
/// What nearly every part of the game wants to know. Here stands what belongs to no area. Each area adds its own in a file
/// that begins with Global, such as <c>time/GlobalTime.cs</c>, and so do they with their systems to <see cref="SystemLocator"/>.
/// Who has no <c>using time;</c> above reads that there is no such definition.
/// </summary>
public static class GLOBAL
{
    /// <summary>The course of play.</summary>
    public static IApp App { get; internal set; } = null!;

    /// <summary>Holds whatever outlives a change of place.</summary>
    public static Scene PersistentScene => Stage.Current.Persistent;

    /// <summary>She is in the middle of a scene of her story.</summary>
    public static bool IsScenePlaying => SystemLocator.Get<IScenePlayer>() is { IsPlaying: true };

    public static bool InMainMenu { get; internal set; }

    /// <summary>What developers read in the <see cref="userInterface.ConsolePanel"/>.</summary>
    public static string ConsoleText
    {
        get;
        internal set
        {
            field = value;
            GameEvents.RaiseConsoleTextChanged();
        }
    } = "";

    public static CameraRig CameraRig { get; internal set; } = null!;

    /// <summary>The camera that shows the world now.</summary>
    public static Camera? Camera => Stage.Current.World.Camera;

    /// <summary>Whose game this is.</summary>
    public static string UserId => SystemRegistry.UserId;
}
