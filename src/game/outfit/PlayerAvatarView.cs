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
    private Picture? _requestedPicture;

    /// <summary>Whether to show only the upper part, as in dialogues.</summary>
    public bool IsPortrait { get; init; }

    /// <summary>Round icon of the head.</summary>
    public static Picture HeadIcon =>
        GLOBAL.PersonPictures.PlayerIcon(SystemLocator.CostumeSystem.Loadout.Equipped.Select(static costume => costume.id));

    /// <summary>The player character in the current clothes.</summary>
    public static Picture GetPicture(Expression expression) => GetPicture(SystemLocator.CostumeSystem.Loadout.Equipped, expression);

    /// <summary>Shows the player character in the current clothes.</summary>
    public void Draw(Expression expression) => Draw(GetPicture(expression));

    /// <summary>Shows how an outfit would look. The current hairstyle stays if the outfit has none.</summary>
    public void Draw(Outfit outfit, Expression expression)
    {
        CostumeData? hair = SystemLocator.CostumeSystem.GetEquipped(CostumeType.Hair);
        bool hasHair = outfit.costumes.Any(static costume => costume.type == CostumeType.Hair);
        Draw(GetPicture(hasHair || hair is null ? outfit.costumes : outfit.costumes.Append(hair), expression));
    }

    private static Picture GetPicture(IEnumerable<CostumeData> costumes, Expression expression) =>
        GLOBAL.PersonPictures.PlayerPortrait(expression, costumes.Select(static costume => costume.id));

    private void Draw(Picture picture)
    {
        _requestedPicture = picture;
        if (Source is not { Picture.HasPixels: true }) ShowPicture(picture); // there is no old picture to keep
        picture.LoadSprite(loaded =>
        {
            if (loaded == _requestedPicture) ShowPicture(loaded); // the clothes may have changed again
        });
    }

    private void ShowPicture(Picture picture) => Source = IsPortrait ? picture.Crop(PersonPainter.PortraitBounds) : picture;
}
