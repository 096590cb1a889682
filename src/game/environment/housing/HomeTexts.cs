using localization;

namespace environment;

/// <summary>Texts for beds, plants and furnishing, from <c>content/text/Home.json</c>.</summary>
internal static class HomeTexts
{
    public static LocalizeString Tidur => Of(1, nameof(Tidur));
    public static LocalizeString Simpan => Of(2, nameof(Simpan));
    public static LocalizeString SimpanTidur => Of(3, nameof(SimpanTidur));
    public static LocalizeString SureNotToSave => Of(11, nameof(SureNotToSave));
    public static LocalizeString SureToSleepSoEarly => Of(13, nameof(SureToSleepSoEarly));

    public static LocalizeString Growing => Of(14, nameof(Growing));
    public static LocalizeString Thirsty => Of(15, nameof(Thirsty));
    public static LocalizeString Ripe => Of(16, nameof(Ripe));

    public static LocalizeString Furnish => Of(4, nameof(Furnish));
    public static LocalizeString Storage => Of(5, nameof(Storage));
    public static LocalizeString EmptyItFirst => Of(6, nameof(EmptyItFirst));

    public static LocalizeString TurnIt => Of(7, nameof(TurnIt));
    public static LocalizeString TickIt => Of(8, nameof(TickIt));
    public static LocalizeString PutItAway => Of(9, nameof(PutItAway));

    public static LocalizeString DoorFirst => Of(10, nameof(DoorFirst));
    public static LocalizeString WallFirst => Of(17, nameof(WallFirst));
    public static LocalizeString NoRoom => Of(18, nameof(NoRoom));
    public static LocalizeString KeepDoorwayFree => Of(19, nameof(KeepDoorwayFree));

    private static LocalizeString Of(int key, string name) => new(key, "Home", name);
}
