namespace core;

/// <summary>
/// Records errors for the player's problem reports, across restarts, in a small file: see <see cref="LogFile"/>.
/// <see cref="Log"/> writes to the console only.
/// </summary>
public static class GameLog
{
    private static LogFile? _file;

    /// <summary>Loads the lines of earlier runs, and records errors from now on. The caller needn't wait for the task.</summary>
    public static Task Init()
    {
        _file?.Close();
        _file = new LogFile(Stage.Current.Platform);
        return _file.SaveAsync();
    }

    /// <summary>Writes a message to the console, without recording it.</summary>
    public static void Log(string message, SceneObject? context = null) =>
        Stage.Current.Log.Message(context is null ? message : $"{context}: {message}");

    public static void Record(string message) => _file?.Add(message);

    public static string GetReport() => _file?.GetReport() ?? "";

    /// <summary>Deletes the recorded lines after a report has been sent.</summary>
    public static void Clear()
    {
        // The log reports repeated errors only once. Errors that persist belong into the next report, too.
        Stage.Current.Log.Reset();
        _file?.Clear();
    }
}
