using actor;
using asset;
using core;

namespace outfit;

/// <summary>
/// Full-length portrait of the player character. After a change of clothes, the old picture stays until the new one is rendered.
/// </summary>
public sealed class PlayerAvatarView : Image
{
    // The latest picture asked for. It may still be loading.
    private Picture? _wanted;

    /// <summary>Whether to show only the upper part, as in dialogues.</summary>
    public bool IsBust { get; init; }

    /// <summary>The player character in the current clothes.</summary>
    public static Picture FaceOf(Expression expression) => Dressed(SystemLocator.CostumeSystem.Loadout.Equipped, expression);

    /// <summary>Round icon of the head.</summary>
    public static Picture Head =>
        GLOBAL.PersonPictures.DressedIcon(SystemLocator.CostumeSystem.Loadout.Equipped.Select(static costume => costume.id));

    /// <summary>Shows the player character in the current clothes.</summary>
    public void Draw(Expression expression) => Draw(FaceOf(expression));

    /// <summary>Shows how an outfit would look. The current hairstyle stays if the outfit has none.</summary>
    public void Draw(Outfit outfit, Expression expression)
    {
        CostumeData? hair = SystemLocator.CostumeSystem.GetEquipped(CostumeType.Hair);
        bool bringsHair = outfit.costumes.Any(static costume => costume.type == CostumeType.Hair);
        Draw(Dressed(bringsHair || hair is null ? outfit.costumes : outfit.costumes.Append(hair), expression));
    }

    private static Picture Dressed(IEnumerable<CostumeData> costumes, Expression expression) =>
        GLOBAL.PersonPictures.Dressed(expression, costumes.Select(static costume => costume.id));

    private void Draw(Picture wanted)
    {
        _wanted = wanted;
        if (Source is not { Picture.HasPixels: true }) Wear(wanted); // there is no old picture to keep
        wanted.LoadSprite(loaded =>
        {
            if (loaded == _wanted) Wear(loaded); // the clothes may have changed again
        });
    }

    private void Wear(Picture look) => Source = IsBust ? look.Part(PersonPainter.Bust) : look;
}
