namespace core;

/// <summary>
/// Records errors for the player's bug reports, across restarts, in a small file: see <see cref="LogFile"/>.
/// <see cref="Log"/> writes to the console only.
/// </summary>
public static class GameLog
{
    private static LogFile? s_file;

    /// <summary>Loads the lines of earlier runs, and records errors from now on. The caller needn't wait for the task.</summary>
    public static Task Init()
    {
        s_file?.Close();
        s_file = new LogFile(Stage.Current.Platform);
        return s_file.SaveAsync();
    }

    /// <summary>Writes a message to the console, without recording it.</summary>
    public static void Log(string message, SceneObject? context = null) =>
        Stage.Current.Log.Message(context is null ? message : $"{context}: {message}");

    public static void Record(string message) => s_file?.Add(message);

    public static string GetReport() => s_file?.GetReport() ?? "";

    /// <summary>Deletes the recorded lines after a report has been sent.</summary>
    public static void Clear()
    {
        // The log reports repeated errors only once. Errors that persist belong into the next report, too.
        Stage.Current.Log.Reset();
        s_file?.Clear();
    }
}
