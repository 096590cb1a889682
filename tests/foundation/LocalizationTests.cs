using System.Text.Json;
using System.Text.RegularExpressions;
using engine.tests;
using player;
using time;

namespace localization.tests;

public sealed class LocalizationTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;
    private readonly List<LogLine> _said = [];
    private readonly List<string> _shown = [];

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData("Harga {0} koin", "50", "Harga 50 koin")]
    [InlineData("Harga {0} koin", "", "Harga {0} koin")]
    [InlineData("{1} dan {0}{0}", "a b", "b dan aa")]
    [InlineData("{2} {-1} {x}", "a b", "{2} {-1} {x}")]
    [InlineData("{ 1} {1}", "a b", "{ 1} b")]
    [InlineData("{{0}}", "x", "{{0}}")]
    [InlineData("{{0}} {0}", "x", "{x} x")]
    [InlineData("{0} {1}", "{1} y", "y y")]    // what fills one place can hold the next
    public void Places_in_a_text_are_filled(string text, string args, string expected)
    {
        using Stage stage = Start($$"""{"7": ["{{text}}"]}""");

        Assert.Equal(expected, new LocalizeString(7, "Shop", "").GetText(args.Split(' ', StringSplitOptions.RemoveEmptyEntries)));
    }

    [Fact]
    public void What_stays_on_the_screen_follows_the_language()
    {
        using Stage stage = Start("""{"7": ["Buka", "Open"]}""");
        SceneObject sign = stage.ActiveScene.Add("sign");
        sign.Add(new LocalizeStringEvent(new LocalizeString(7, "Shop", "open"), _shown.Add));

        Localization.SetLocale(Locale.English);
        sign.IsActive = false;
        Localization.SetLocale(Locale.Indonesia);
        sign.IsActive = true;

        Assert.Equal(["Buka", "Open", "Buka"], _shown);
    }

    [Fact]
    public void A_missing_text_shows_where_it_should_stand()
    {
        using Stage stage = Start("""{"7": ["Buka"]}""");
        Localization.SetLocale(Locale.English);

        string[] shown = [new LocalizeString(7, "Shop", ""), new LocalizeString(8, "Shop", ""), new LocalizeString(7, "Quest", "")];

        Assert.Equal(["#Shop.7", "#Shop.8", "#Quest.7"], shown);
        Assert.Empty(_said);
    }

    [Fact]
    public void A_broken_file_is_named_and_the_others_are_read()
    {
        File.WriteAllText(TextFile("Broken"), """{"1": ["Satu"], "1": ["Dua"]}""");
        using Stage stage = Start("""{"7": ["Buka"]}""");

        Assert.Equal("Buka", new LocalizeString(7, "Shop", "").GetText());
        Assert.Contains("text/Broken.json", Assert.Single(_said).Text);
    }

    [Fact]
    public void What_code_only_counts_has_a_word_for_the_player()
    {
        using var quiet = new QuietStage();
        Localization.Init();
        string file = Path.Combine(quiet.Stage.Machine.ContentFolder, "labels", "labels.json");
        LocalizeData labels = JsonSerializer.Deserialize<LocalizeData>(File.ReadAllText(file))!;

        Assert.Equal(["Senin", "Desember", "Sore"], [labels.GetLabel(Weekday.Mon), labels.GetLabel(Month.Des), labels.GetLabel(DayPhase.Afternoon)]);
        Assert.Equal(["Kebugaran", "Memancing", "Ngobrol"], [labels.GetLabel(StatType.Fitness), labels.GetLabel(SkillType.Fishing), labels.ngobrol]);

        labels.skill.Remove(SkillType.Fishing);
        Assert.Equal("Fishing", labels.GetLabel(SkillType.Fishing));
    }

    [Fact]
    public void Every_text_of_the_game_is_there_in_each_language_with_the_same_places()
    {
        foreach (string file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content", "text")))
        {
            JsonElement texts = JsonElement.Parse(File.ReadAllText(file), new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip });
            foreach (JsonProperty text in texts.EnumerateObject())
            {
                string[] places = [.. text.Value.EnumerateArray().Select(static wording => PlacesOf(wording.GetString()!))];
                Assert.True(places is [var indonesian, var english] && indonesian == english, $"{Path.GetFileName(file)}, {text}");
            }
        }
    }

    private static string PlacesOf(string wording) =>
        string.Join(' ', Regex.Matches(wording, "{[0-9]+}").Select(static place => place.Value).Distinct().Order());

    private Stage Start(string texts)
    {
        File.WriteAllText(TextFile("Shop"), texts);
        var machine = new Machine { DataFolder = _folder, ContentFolder = _folder };
        machine.Log.Written += _said.Add;
        var stage = new Stage(machine);
        Localization.Init();
        return stage;
    }

    private string TextFile(string group) => Path.Combine(Directory.CreateDirectory(Path.Combine(_folder, "text")).FullName, group + ".json");
}
