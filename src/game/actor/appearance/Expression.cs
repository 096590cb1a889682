namespace actor;

/// <summary>Facial expression in a dialogue: neutral, startled, shy, angry, sad, happy, or talking while asleep.</summary>
public enum Expression { Normal, Kaget, Malu, Marah, Sedih, Senang, Tidur = Face.Tidur }

/// <summary>Groups of facial expressions.</summary>
public static class Expressions
{
    /// <summary>
    /// Expressions that may change with each line, so they must be loaded in advance. Tidur isn't among them: its picture can be
    /// loaded while the character falls asleep.
    /// </summary>
    public static ReadOnlySpan<Expression> Awake =>
        [Expression.Normal, Expression.Kaget, Expression.Malu, Expression.Marah, Expression.Sedih, Expression.Senang];
}

/// <summary>Face of a figure in the world. Each <see cref="Expression"/> has the same value here.</summary>
public enum Face
{
    Normal, Kaget, Malu, Marah, Sedih, Senang,
    Kedip, // blinks
    Bicara, // speaks
    Lirik, // looks ahead
    Toleh, // looks back
    Baca, // looks down, for example to read
    Bidik, // closes one eye to aim
    Nguap, // yawns
    Tidur, // sleeps
    Manyun, // sulks
}
