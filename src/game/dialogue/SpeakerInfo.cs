using actor;

namespace dialog;

/// <summary>Who says a line, and how that looks. The player's own lines and those of nobody in particular have no actor.</summary>
public readonly record struct SpeakerInfo(
    IActor? Actor, bool IsPlayer, string? Name, Picture? Portrait, Picture? ExpressionSprite, Expression Expression)
{
    public static SpeakerInfo Empty => default;
}
