using asset;

namespace actor;

/// <summary>How somebody looks in talks and lists. The pictures are drawn when they are first wanted.</summary>
public sealed class ActorRenderData(People people, string look, string? lookElsewhere = null)
{
    /// <summary>What <see cref="People"/> call it.</summary>
    public string Look => look;

    public Picture portrait => this[Expression.Normal];

    /// <summary>Small and round, for lists and news: the same wherever she reads them.</summary>
    public Picture icon => people.Icon(lookElsewhere ?? look);

    /// <summary>What her phone shows of him.</summary>
    public Picture photo => people.Portrait(lookElsewhere ?? look, Expression.Senang);

    public Picture this[Expression expression] => people.Portrait(look, expression);

    /// <summary>Has his faces drawn before they are wanted.</summary>
    public void Prepare()
    {
        foreach (Expression face in Expressions.Awake) this[face].LoadSprite(static _ => { });
    }
}
