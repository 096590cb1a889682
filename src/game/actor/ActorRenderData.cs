using asset;

namespace actor;

/// <summary>Portraits and icons of a character in one look. Each picture is drawn on first use.</summary>
public sealed class ActorRenderData(PersonPictures personPictures, string look, string? defaultLook = null)
{
    /// <summary>Key of the look in <see cref="PersonPictures"/>.</summary>
    public string Look => look;

    public Picture portrait => this[Expression.Normal];

    /// <summary>Small round picture for lists and notifications. The same in all places.</summary>
    public Picture icon => personPictures.Icon(defaultLook ?? look);

    /// <summary>Smiling portrait for the phone.</summary>
    public Picture photo => personPictures.Portrait(defaultLook ?? look, Expression.Senang);

    public Picture this[Expression expression] => personPictures.Portrait(look, expression);

    /// <summary>Starts drawing the portraits before a dialogue needs them.</summary>
    public void PreloadPortraits()
    {
        foreach (Expression expression in Expressions.Awake) this[expression].LoadSprite(static _ => { });
    }
}
