namespace actor;

/// <summary>How somebody looks while she speaks: her portrait, and a face for each expression.</summary>
public sealed record ActorRenderData
{
    public required Picture portrait { get; init; }
    public required Picture normal { get; init; }
    public required Picture kaget { get; init; }
    public required Picture malu { get; init; }
    public required Picture marah { get; init; }
    public required Picture sedih { get; init; }
    public required Picture senang { get; init; }

    public Picture this[Expression expression] => expression switch
    {
        Expression.Normal => normal,
        Expression.Kaget => kaget,
        Expression.Malu => malu,
        Expression.Marah => marah,
        Expression.Sedih => sedih,
        Expression.Senang => senang,
        _ => throw new ArgumentOutOfRangeException(nameof(expression), expression, null),
    };
}
