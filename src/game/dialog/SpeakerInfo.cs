using actor;
using core;

namespace dialog;

/// <summary>
/// The speaker of a line, with his look. The actor is null for the player's own lines, in cutscenes, and for people who aren't there.
/// </summary>
public readonly record struct SpeakerInfo(
    IActor? Actor, bool IsPlayer, string? Name, Picture? Portrait, Picture? ExpressionSprite, Expression Expression)
{
    /// <summary>The body of the speaker in a cutscene, or null if it is the actor's own.</summary>
    public SceneObject? Body { get; init; }

    /// <summary>Whether the line is part of a cutscene, where some expressions stay after the line.</summary>
    public bool IsInCutscene { get; init; }

    /// <summary>Whether the speaker is in a video call. Without a portrait, he holds the telephone to his ear.</summary>
    public bool IsInVideoCall { get; init; }

    /// <summary>Whether a full-screen picture, a narration or black covers the speakers.</summary>
    public bool IsCovered { get; init; }

    /// <summary>Whether a large prop is shown between the speaker and the player character.</summary>
    public bool IsBesideProp { get; init; }

    /// <summary>Whether the player character is absent or asleep.</summary>
    public bool IsPlayerAway { get; init; }

    public static SpeakerInfo Empty => default;

    /// <summary>The player character as a speaker, without an actor.</summary>
    public static SpeakerInfo OfPlayer(Expression expression) =>
        Of(GLOBAL.PlayerData.RenderData, GLOBAL.Player.Name, isPlayer: true, expression, actor: null);

    public static SpeakerInfo Of(ActorRenderData look, string name, bool isPlayer, Expression expression, IActor? actor) =>
        new(actor, isPlayer, name, look.portrait, look[expression], expression);
}

/// <summary>Creates speakers from actors.</summary>
public static class Speakers
{
    /// <summary>
    /// An actor who is there, or an empty speaker for null. The player's own lines use <see cref="SpeakerInfo.OfPlayer"/> instead.
    /// </summary>
    public static SpeakerInfo GetSpeakerInfo(this IActor? actor, Expression expression = Expression.Normal) =>
        actor is null ? SpeakerInfo.Empty : SpeakerInfo.Of(actor.Data.RenderData, actor.Name, actor == GLOBAL.Player, expression, actor);

    /// <summary>A villager who speaks without being there.</summary>
    public static SpeakerInfo GetDataSpeakerInfo(this ActorData data, Expression expression) =>
        SpeakerInfo.Of(data.RenderData, data.Name, isPlayer: false, expression, actor: null);
}
