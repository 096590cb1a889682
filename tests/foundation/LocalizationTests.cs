/*
 * Checks how a text in two languages gets from a content file to the reader. `Start` writes a JSON
 * file with a single text, number 7 of the group `Shop`, loads it into a new stage and then
 * initializes `Localization`. The tests read this text directly, through components or through
 * `TranslationTracker`, and switch the language with `SetLocale`. The language is static and
 * outlives a test, so `Dispose` sets it back to Indonesian. The last two tests load the content of
 * a `TestStage` instead.
 */
using System.Text.RegularExpressions;
using flows;
using player;
using time;

namespace localization.tests;

public sealed class LocalizationTests : IDisposable
{
    // The text that `Start` writes into the content.
    private static readonly LocalizeString s_text = new(7, "Shop", "Open");

    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;
    /// <summary>
    /// Collects the texts in the order they arrive, so a text that is passed too often or in the
    /// wrong language shows up.
    /// </summary>
    private readonly List<string> _shown = [];

    public void Dispose()
    {
        Localization.SetLocale(Locale.Indonesia); // a static value that other tests read
        // The folder holds the subfolder that `Start` creates, and `Delete` throws for a folder
        // that isn't empty unless it is recursive.
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// The words of `args` are numbered from 0: with `a b`, `{1} dan {0}{0}` becomes `b dan aa`. A
    /// placeholder without an argument, such as `{2}`, stays as it is, and so does one that isn't a
    /// plain number, such as `{ 1}`.
    /// </summary>
    [Theory]
    [InlineData("Harga {0} koin", "50", "Harga 50 koin")]
    [InlineData("Harga {0} koin", "", "Harga {0} koin")]
    [InlineData("{1} dan {0}{0}", "a b", "b dan aa")]
    [InlineData("{2} {-1} {x}", "a b", "{2} {-1} {x}")]
    [InlineData("{ 1} {1}", "a b", "{ 1} b")]
    [InlineData("{{0}}", "x", "{{0}}")]              // double braces are only filled if the text also has single ones
    [InlineData("{{0}} {0}", "x", "{x} x")]
    [InlineData("{0} {1}", "{1} {0}", "{1} {0}")]    // an argument may look like a placeholder
    public async Task Placeholders_in_a_text_are_filled(string text, string args, string expected)
    {
        using Stage stage = await Start($"{text} | {text}");

        // Splitting an empty `args` would give one empty argument without `RemoveEmptyEntries`,
        // and the case without arguments would not be tested. Both languages have the same text,
        // so the current one doesn't matter.
        Assert.Equal(expected, s_text.GetText(args.Split(' ', StringSplitOptions.RemoveEmptyEntries)));
    }

    [Fact]
    public async Task Text_is_passed_again_after_each_change_of_the_language()
    {
        using Stage stage = await Start("Buka | Open");
        // `Buka` is passed without any step of the stage, before the language changes.
        stage.ActiveScene.Add("sign").Add(new LocalizeStringEvent(s_text, _shown.Add));

        Localization.SetLocale(Locale.English);

        Assert.Equal(["Buka", "Open"], _shown);
    }

    [Fact]
    public async Task Text_of_an_inactive_object_is_passed_when_it_is_active_again()
    {
        using Stage stage = await Start("Buka | Open");
        SceneObject sign = stage.ActiveScene.Add("sign");
        sign.Add(new LocalizeStringEvent(s_text, _shown.Add));

        sign.IsActive = false;
        Localization.SetLocale(Locale.English);
        // The change of language passes nothing while the sign is inactive. The text comes with
        // the activation, in the language set by then.
        Assert.Equal(["Buka"], _shown);

        sign.IsActive = true;
        Assert.Equal(["Buka", "Open"], _shown);
    }

    [Fact]
    public async Task LocalizeOneText_sets_a_label_only_once()
    {
        using Stage stage = await Start("Buka | Open");
        var label = new Label("", new TextStyle("PelundiRounded-SemiBold", 32, Color.Black));
        stage.ActiveScene.Add("sign").Add(new LocalizeOneText(s_text, label));
        // The label starts empty and gets one frame to be filled while Indonesian is still set.
        stage.Step(1 / 60f);

        Localization.SetLocale(Locale.English);

        Assert.Equal("Buka", label.Text);
    }

    [Fact]
    public async Task Text_with_the_player_name_can_be_translated_again()
    {
        using Stage stage = await Start("Ini aku. #name# | It's me. #name#");
        // `Retranslate` gets only the finished string later, so the tracker has to remember which
        // text and which function it came from.
        string text = TranslationTracker.Alter(s_text, static original => original.Replace("#name#", "Ayu"));

        foreach (Locale locale in new[] { Locale.English, Locale.Indonesia, Locale.English })
        {
            Localization.SetLocale(locale);
            // Each result is the input of the next round, so the tracker must also recognize texts
            // that it has translated itself.
            _shown.Add(text = TranslationTracker.Retranslate(text));
        }

        Assert.Equal(["It's me. Ayu", "Ini aku. Ayu", "It's me. Ayu"], _shown);
    }

    [Fact]
    public async Task Missing_text_is_shown_as_its_group_and_number()
    {
        using Stage stage = await Start("Buka");
        Localization.SetLocale(Locale.English);

        // The array type converts each entry to a string. The first text has no English wording,
        // the second has an unknown number and the third an unknown group. The last constructor
        // argument, such as `Open`, is not used as a substitute.
        string[] shown = [s_text, new LocalizeString(8, "Shop", ""), new LocalizeString(7, "Quest", "")];

        Assert.Equal(["#Shop.7", "#Shop.8", "#Quest.7"], shown);
    }

    [Fact]
    public async Task Enum_values_have_localized_labels()
    {
        using var testStage = new TestStage();
        await testStage.Stage.Content.AddKinds().Load();
        Localization.Init();
        LocalizeData labels = testStage.Stage.Content.Get<LocalizeData>("Labels");

        Assert.Equal("Senin", labels.GetLabel(Weekday.Mon));
        Assert.Equal("Desember", labels.GetLabel(Month.Des));
        Assert.Equal("Sore", labels.GetLabel(DayPhase.Afternoon));
        Assert.Equal("Kebugaran", labels.GetLabel(StatType.Fitness));
        Assert.Equal("Memancing", labels.GetLabel(SkillType.Fishing));
        Assert.Equal("Ngobrol", labels.ngobrol);
        Assert.Equal("9", labels.GetLabel((StatType)9)); // unknown
    }

    [Fact]
    public async Task Every_text_has_the_same_placeholders_in_each_language()
    {
        using var testStage = new TestStage();
        await testStage.Stage.Content.AddKinds().Load();

        foreach (LocaleStringGroup group in testStage.Stage.Content.All<LocaleStringGroup>())
        {
            foreach ((int number, BilingualText wording) in group.Texts)
            {
                bool hasSamePlaceholders = PlaceholdersOf(wording.Indonesia) == PlaceholdersOf(wording.English);
                Assert.True(hasSamePlaceholders, $"{group.Name} {number}: {wording.Indonesia} | {wording.English}");
            }
        }
    }

    /// <summary>
    /// Drops duplicates and sorts, so a language may repeat or reorder its placeholders: `{1} dan
    /// {0}{0}` and `{0} {1}` both give `{0} {1}`.
    /// </summary>
    private static string PlaceholdersOf(string wording) =>
        string.Join(' ', Regex.Matches(wording, "{[0-9]+}").Select(static match => match.Value).Distinct().Order());

    /// <summary>
    /// Takes the Indonesian text, ` | ` and the English text; with `Buka` alone, English is
    /// missing. The caller owns the stage and has to dispose it.
    /// </summary>
    private async Task<Stage> Start(string wording)
    {
        Directory.CreateDirectory(Path.Combine(_folder, "text"));
        // With `$$`, only double braces are filled in, so the single ones remain part of the JSON.
        // The wording is inserted unescaped and must not contain quotes or backslashes.
        File.WriteAllText(Path.Combine(_folder, "text", "shop.json"), $$"""{ "name": "Shop", "texts": { "7": "{{wording}}" } }""");
        var stage = new Stage(new Platform { DataFolder = _folder, ContentFolder = _folder });
        await stage.Content.AddKinds().Load();
        Localization.Init();
        return stage;
    }
}
