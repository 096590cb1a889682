/*
 * Gives each text a property that passes a fixed number and the property's own name to Of, which
 * builds a new LocalizeString at each read, so nothing is kept here.
 */
using localization;

namespace environment;

/// <summary>Texts for beds, plants and furnishing, from <c>content/text/Home.json</c>.</summary>
internal static class HomeTexts
{
    public static LocalizeString Sleep => Of(1, nameof(Sleep));
    public static LocalizeString Save => Of(2, nameof(Save));
    public static LocalizeString SaveAndSleep => Of(3, nameof(SaveAndSleep));
    /// <summary>
    /// Numbers identify texts and don't follow the order of the lines: 11 comes after 3 here, and 4
    /// further down.
    /// </summary>
    public static LocalizeString ConfirmSleepUnsaved => Of(11, nameof(ConfirmSleepUnsaved));
    public static LocalizeString ConfirmSleepEarly => Of(13, nameof(ConfirmSleepEarly));

    public static LocalizeString PlantGrowing => Of(14, nameof(PlantGrowing));
    public static LocalizeString PlantThirsty => Of(15, nameof(PlantThirsty));
    public static LocalizeString PlantRipe => Of(16, nameof(PlantRipe));

    public static LocalizeString EditorTitle => Of(4, nameof(EditorTitle));
    public static LocalizeString Storage => Of(5, nameof(Storage));
    /// <summary>
    /// The room editor shows this for an unremovable item of any kind but a wall, which gets
    /// WallHoldsDoor.
    /// </summary>
    public static LocalizeString FurnitureNotEmpty => Of(6, nameof(FurnitureNotEmpty));

    public static LocalizeString TutorialRotate => Of(7, nameof(TutorialRotate));
    public static LocalizeString TutorialConfirm => Of(8, nameof(TutorialConfirm));
    public static LocalizeString TutorialStore => Of(9, nameof(TutorialStore));

    public static LocalizeString WallHoldsDoor => Of(10, nameof(WallHoldsDoor));
    public static LocalizeString DoorNeedsWall => Of(17, nameof(DoorNeedsWall));
    public static LocalizeString NoRoom => Of(18, nameof(NoRoom));
    public static LocalizeString KeepDoorwayFree => Of(19, nameof(KeepDoorwayFree));

    /// <summary>
    /// Since callers pass nameof, renaming a property also changes the name sent along with its
    /// number.
    /// </summary>
    private static LocalizeString Of(int key, string name) => new(key, "Home", name);
}
