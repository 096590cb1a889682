namespace actor;

/// <summary>What a face shows while somebody speaks: everyday, startled, shy, angry, sad, happy; or he talks in his sleep.</summary>
public enum Expression { Normal, Kaget, Malu, Marah, Sedih, Senang, Tidur = Face.Tidur }

public static class Expressions
{
    /// <summary>What may follow each other from line to line, and has to be there at once. Who falls asleep takes his time.</summary>
    public static ReadOnlySpan<Expression> Awake =>
        [Expression.Normal, Expression.Kaget, Expression.Malu, Expression.Marah, Expression.Sedih, Expression.Senang];
}

/// <summary>
/// What the face of a figure in the world shows. Each <see cref="Expression"/> is one of them, the first in its order. With the
/// others he blinks, speaks, looks before or behind him or down, shuts one eye, yawns, sleeps, sulks.
/// </summary>
public enum Face { Normal, Kaget, Malu, Marah, Sedih, Senang, Kedip, Bicara, Lirik, Toleh, Baca, Bidik, Nguap, Tidur, Manyun }
