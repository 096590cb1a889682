using localization;

namespace userInterface;

/// <summary>Texts of the main menu, the settings and the pop-ups, from <c>content/text/Menu.json</c>.</summary>
internal static class MenuTexts
{
    public static LocalizeString NewGame => Of(1, nameof(NewGame));
    public static LocalizeString Settings => Of(2, nameof(Settings));
    public static LocalizeString AskPlayerName => Of(3, nameof(AskPlayerName));
    public static LocalizeString LoadGame => Of(4, nameof(LoadGame));
    public static LocalizeString NameTakenByVillager => Of(5, nameof(NameTakenByVillager));
    public static LocalizeString UnsupportedCharacters => Of(6, nameof(UnsupportedCharacters));

    public static LocalizeString Music => Of(11, nameof(Music));
    public static LocalizeString Sounds => Of(12, nameof(Sounds));
    public static LocalizeString Footsteps => Of(13, nameof(Footsteps));
    public static LocalizeString FullScreen => Of(14, nameof(FullScreen));
    public static LocalizeString ToMainMenu => Of(15, nameof(ToMainMenu));
    public static LocalizeString Quit => Of(16, nameof(Quit));

    public static LocalizeString Advertisements => Of(19, nameof(Advertisements));
    public static LocalizeString ReportProblem => Of(20, nameof(ReportProblem));
    public static LocalizeString Language => Of(24, nameof(Language));
    public static LocalizeString Indonesian => Of(25, nameof(Indonesian));
    public static LocalizeString English => Of(26, nameof(English));

    public static LocalizeString ConfirmToMainMenu => Of(17, nameof(ConfirmToMainMenu));
    public static LocalizeString ConfirmQuit => Of(18, nameof(ConfirmQuit));
    public static LocalizeString LastSaved => Of(27, nameof(LastSaved));
    public static LocalizeString NeverSaved => Of(28, nameof(NeverSaved));

    public static LocalizeString Ok => Of(21, nameof(Ok));
    public static LocalizeString Yes => Of(22, nameof(Yes));
    public static LocalizeString No => Of(23, nameof(No));

    public static LocalizeString SavedGames => Of(41, nameof(SavedGames));
    public static LocalizeString Empty => Of(42, nameof(Empty));
    public static LocalizeString LocalSave => Of(43, nameof(LocalSave));
    public static LocalizeString OnlineSave => Of(44, nameof(OnlineSave));
    public static LocalizeString DayOfStory => Of(45, nameof(DayOfStory));

    public static LocalizeString Console => Of(46, nameof(Console));

    public static LocalizeString Update => Of(51, nameof(Update));
    public static LocalizeString ButtonUpdate => Of(52, nameof(ButtonUpdate));
    public static LocalizeString ExitBeta => Of(53, nameof(ExitBeta));
    public static LocalizeString ButtonExitBeta => Of(54, nameof(ButtonExitBeta));

    private static LocalizeString Of(int key, string name) => new(key, "Menu", name);
}
