using localization;

namespace cutscene;

/// <summary>Texts that are not part of a script, such as those for downloads, from <c>content/text/Story.json</c>.</summary>
internal static class StoryTexts
{
    public static LocalizeString Fetching => Of(1, nameof(Fetching));
    public static LocalizeString CannotFetch => Of(2, nameof(CannotFetch));
    public static LocalizeString RainIsOver => Of(3, nameof(RainIsOver));

    private static LocalizeString Of(int key, string name) => new(key, "Story", name);
}
