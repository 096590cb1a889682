using actor;
using dialog.tests;
using engine.tests;
using flows;

namespace core.tests;

public sealed class ContentKindsTests
{
    [Fact]
    public async Task Content_is_valid()
    {
        using var quiet = new QuietStage();

        await quiet.Stage.Content.AddKinds().Load();
        _ = new PersonPictures(quiet.Stage);

        Assert.True(quiet.Faults.Count == 0, string.Join('\n', quiet.Faults));
    }

    [Fact]
    public async Task Content_is_valid_and_offers_every_job_and_quest()
    {
        using var quiet = new QuietStage();
        await quiet.Stage.Content.AddKinds().Load();

        string faults = string.Join('\n', new Offers(quiet.Stage.Content).Faults);

        Assert.True(faults == "", faults);
    }

    [Fact]
    public async Task Missing_or_unused_texts_and_shops_that_pick_themselves_are_reported()
    {
        using var content = new ContentCopy();
        content.Change("actors/antagonists.json", "\"Ibu | Mother\"", "\"| Mother\"");
        content.Change("places/warteg.json", "\"Warteg Bu Nina | Bu Nina's Food Stall\"", "\"\"");
        content.Change("shops/shops.json", "[\"Warteg\", ", "[\"Toserba\", ");
        content.Change("text/Home.json", "\"2\": ", "\"12\": ");
        content.Change("text/Story.json", "\"Story\"", "\"Storys\"");
        content.Change("text/Talk.json", " | {0} is in a hurry.", "");
        using var quiet = new QuietStage(content: content.Folder);

        IReadOnlyList<string> faults = await quiet.Stage.Content.AddKinds().Load();

        Assert.Equal(
            [
                """actors/antagonists.json, "Mama", localizeName: has no Indonesian. Write it before the |""",
                """places/warteg.json, "so_Scene - Warteg", placeName: has no words""",
                """shops/shops.json, "Toserba", randomPickOther: must not contain the shop itself""",
                """text: there is no "Story" in text. Did you mean "Storys"?""",
                """text/Home.json, "Home", texts.2: is missing. The game calls it Simpan""",
                """text/Home.json, "Home", texts.12: is never shown: the game does not know this number""",
                """text/Story.json, "Storys", texts.1: is never shown: the game does not know this number""",
                """text/Story.json, "Storys", texts.2: is never shown: the game does not know this number""",
                """text/Story.json, "Storys", texts.3: is never shown: the game does not know this number""",
                """text/Talk.json, "Talk", texts.5: has no English. Write it behind a |""",
            ],
            faults);
    }
}
