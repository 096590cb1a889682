using actor;
using core;

namespace dialog;

/// <summary>Who says a line, and how that looks. The player's own lines and those of nobody in particular have no actor.</summary>
public readonly record struct SpeakerInfo(
    IActor? Actor, bool IsPlayer, string? Name, Picture? Portrait, Picture? ExpressionSprite, Expression Expression)
{
    /// <summary>Who is seen to say it, where that is not the actor himself: in a scene he has another body.</summary>
    public SceneObject? Body { get; init; }

    /// <summary>It is part of a scene: how he felt when he said it is still seen when the words are gone.</summary>
    public bool IsInScene { get; init; }

    /// <summary>He is far away, and is seen on the screen of a telephone. Without a portrait he holds it to his ear.</summary>
    public bool IsCalling { get; init; }

    /// <summary>Something else is to be seen than those who talk: a full picture, or words.</summary>
    public bool IsUnseen { get; init; }

    /// <summary>A thing is seen large between him and the player.</summary>
    public bool IsBesideThing { get; init; }

    /// <summary>The player is not there to hear it, or asleep.</summary>
    public bool IsSheAway { get; init; }

    public static SpeakerInfo Empty => default;

    /// <summary>The player, where she speaks for herself: nobody looks for her actor then.</summary>
    public static SpeakerInfo OfPlayer(Expression expression) =>
        Of(GLOBAL.PlayerData.RenderData, GLOBAL.Player.Name, isPlayer: true, expression, actor: null);

    public static SpeakerInfo Of(ActorRenderData look, string name, bool isPlayer, Expression expression, IActor? actor) =>
        new(actor, isPlayer, name, look.portrait, look[expression], expression);
}

public static class Speakers
{
    public static SpeakerInfo GetSpeakerInfo(this IActor? actor, Expression expression = Expression.Normal) =>
        actor is null ? SpeakerInfo.Empty : SpeakerInfo.Of(actor.Data.RenderData, actor.Name, actor == GLOBAL.Player, expression, actor);

    /// <summary>A villager who speaks without being there.</summary>
    public static SpeakerInfo GetDataSpeakerInfo(this ActorData data, Expression expression) =>
        SpeakerInfo.Of(data.RenderData, data.Name, isPlayer: false, expression, actor: null);
}
