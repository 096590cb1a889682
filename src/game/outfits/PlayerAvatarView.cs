using actor;
using asset;
using core;

namespace outfit;

/// <summary>
/// Her portrait, down to her shoes. It changes as a whole, as soon as the new one can be drawn: nobody sees her dress.
/// </summary>
public sealed class PlayerAvatarView : Image
{
    // What she is about to look like, or does already.
    private Picture? _wanted;

    /// <summary>Only the upper part of her, as in a talk.</summary>
    public bool IsBust { get; init; }

    /// <summary>As she is dressed now.</summary>
    public static Picture FaceOf(Expression expression) => Dressed(SystemLocator.CostumeSystem.Loadout.Equipped, expression);

    /// <summary>Only her head, in a circle.</summary>
    public static Picture Head =>
        GLOBAL.People.DressedIcon(SystemLocator.CostumeSystem.Loadout.Equipped.Select(static costume => costume.id));

    /// <inheritdoc cref="FaceOf"/>
    public void Draw(Expression expression) => Draw(FaceOf(expression));

    /// <summary>As she would look in an outfit. One without a hair style leaves her own.</summary>
    public void Draw(Outfit outfit, Expression expression)
    {
        CostumeData? hair = SystemLocator.CostumeSystem.GetEquipped(CostumeType.Hair);
        bool bringsHair = outfit.costumes.Any(static costume => costume.type == CostumeType.Hair);
        Draw(Dressed(bringsHair || hair is null ? outfit.costumes : outfit.costumes.Append(hair), expression));
    }

    private static Picture Dressed(IEnumerable<CostumeData> costumes, Expression expression) =>
        GLOBAL.People.Dressed(expression, costumes.Select(static costume => costume.id));

    private void Draw(Picture wanted)
    {
        _wanted = wanted;
        if (Piece is not { Picture.HasPixels: true }) Wear(wanted); // whatever she appears in waits for her
        wanted.LoadSprite(loaded =>
        {
            if (loaded == _wanted) Wear(loaded); // she may have changed her mind meanwhile
        });
    }

    private void Wear(Picture look) => Piece = IsBust ? look.Part(Painter.Bust) : look;
}
