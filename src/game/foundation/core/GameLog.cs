namespace core;

/// <summary>
/// Remembers what went wrong, also after a restart, so that a player's report of a fault can tell it. The lines stand in
/// a small file: see <see cref="LogFile"/>. What is only worth a look at the console goes to <see cref="Log"/>.
/// </summary>
public static class GameLog
{
    private static LogFile? _file;

    /// <summary>Reads what an earlier game left and listens to the engine from now on. Nobody needs to wait for it.</summary>
    public static Task Init()
    {
        _file?.Close();
        _file = new LogFile(Stage.Current.Machine);
        return _file.SaveAsync();
    }

    /// <summary>Says something on the console, and what it is about. It is not remembered.</summary>
    public static void Log(string message, SceneObject? context = null) =>
        Stage.Current.Log.Message(context is null ? message : $"{context}: {message}");

    public static void Record(string message) => _file?.Add(message);

    public static string GetReport() => _file?.GetReport() ?? "";

    /// <summary>Forgets everything: a report has been sent.</summary>
    public static void Clear()
    {
        Stage.Current.Log.Forget(); // what goes on being wrong belongs into the next report as well
        _file?.Clear();
    }
}
