using actor;
using core;
using item;

namespace outfit;

public static class CostumeNews
{
    /// <summary>Shows her what she has got to wear.</summary>
    public static PopUpGetItem Set(this PopUpGetItem popUp, CostumeData costume, Action? close = null, string hint = "") =>
        popUp.Set(costume.costumeName, GLOBAL.People.CostumeIcon(costume.id), close, hint);
}
