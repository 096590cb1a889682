namespace core;

/// <summary>
/// Global state that most areas need. Each area adds its own in a file named Global*.cs, such as <c>time/GlobalTime.cs</c>, and
/// its systems to <see cref="SystemLocator"/>. If the compiler reports a missing definition, add the area's namespace, such as
/// <c>using time;</c>.
/// </summary>
public static class GLOBAL
{
    /// <summary>Starts and controls the flows of the game.</summary>
    public static IApp App { get; internal set; } = null!;

    /// <summary>The scene whose objects survive every scene change.</summary>
    public static Scene PersistentScene => Stage.Current.Persistent;

    /// <summary>Whether a cutscene is playing.</summary>
    public static bool IsScenePlaying => SystemLocator.Get<ICutscenePlayer>() is { IsPlaying: true };

    public static bool InMainMenu { get; internal set; }

    /// <summary>Text of the developers' <see cref="userInterface.ConsolePanel"/>.</summary>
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

    /// <summary>The camera that renders the world.</summary>
    public static Camera? Camera => Stage.Current.World.Camera;

    /// <summary>Id of the user to whom the saved games belong.</summary>
    public static string UserId => SystemRegistry.UserId;
}
