using actor;
using core;
using item;

namespace outfit;

/// <summary>Adds clothes to <see cref="PopUpGetItem"/>.</summary>
public static class CostumePopUpExtensions
{
    /// <summary>Shows a piece of clothing that the player has received.</summary>
    public static PopUpGetItem Set(this PopUpGetItem popUp, CostumeData costume, Action? onClosed = null, string hint = "") =>
        popUp.Set(costume.costumeName, GLOBAL.PersonPictures.CostumeIcon(costume.id), onClosed, hint);
}
