namespace actor;

/// <summary>Facial expression in a dialogue: neutral, startled, shy, angry, sad, happy, or talking while asleep.</summary>
public enum Expression { Normal, Kaget, Malu, Marah, Sedih, Senang, Tidur = Face.Tidur }

public static class Expressions
{
    /// <summary>Expressions that may change with each line, and so must be loaded in advance. Falling asleep takes longer.</summary>
    public static ReadOnlySpan<Expression> Awake =>
        [Expression.Normal, Expression.Kaget, Expression.Malu, Expression.Marah, Expression.Sedih, Expression.Senang];
}

/// <summary>
/// Face of a figure in the world. Each <see cref="Expression"/> has the same value here. The others are for blinking, speaking,
/// looking ahead, back or down, closing one eye, yawning and sulking.
/// </summary>
public enum Face { Normal, Kaget, Malu, Marah, Sedih, Senang, Kedip, Bicara, Lirik, Toleh, Baca, Bidik, Nguap, Tidur, Manyun }
