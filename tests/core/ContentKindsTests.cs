/*
 * Loads the game's content and checks the faults found in it. The content as it is must have none,
 * neither while loading nor in the jobs and quests it offers, whereas a copy with planted mistakes
 * must give an exact list. Kinds are added before Load in each test, and the checks that need
 * loaded content come after it.
 */
using actor;
using flows;

namespace core.tests;

public sealed class ContentKindsTests
{
    [Fact]
    public async Task Content_is_valid()
    {
        using var testStage = new TestStage();

        await testStage.Stage.Content.AddKinds().Load();
        // The object itself is not needed. It is built before the check so that errors logged by
        // its constructor count as well.
        _ = new PersonPictures(testStage.Stage);

        // Assert.True is used for its message, which lists the errors in full, one per line.
        Assert.True(testStage.LoggedErrors.Count == 0, string.Join('\n', testStage.LoggedErrors));
    }

    // The name begins like the one above, so that the same filter runs both.
    [Fact]
    public async Task Content_is_valid_and_offers_every_job_and_quest()
    {
        using var testStage = new TestStage();
        await testStage.Stage.Content.AddKinds().Load();

        string faults = string.Join('\n', new OfferChecker(testStage.Stage.Content).Faults);

        Assert.True(faults == "", faults);
    }

    [Fact]
    public async Task Mistakes_in_the_content_are_reported_with_file_and_field()
    {
        // The mistakes must be in the copy before the content is loaded from it. The stage is
        // declared later and so is disposed first, while the folder still exists.
        using var content = new ContentCopy();
        content.ReplaceText("actors/antagonists.json", "\"Ibu | Mother\"", "\"| Mother\"");
        content.ReplaceText("places/warteg.json", "\"Warteg Bu Nina | Bu Nina's Food Stall\"", "\"\"");
        content.ReplaceText("shops/shops.json", "[\"Warteg\", ", "[\"Toserba\", "); // the shop itself
        content.ReplaceText("text/Home.json", "\"2\": ", "\"12\": "); // a number that the game doesn't know
        content.ReplaceText("text/Story.json", "\"Story\"", "\"Storys\"");
        content.ReplaceText("text/Talk.json", " | {0} is in a hurry.", "");
        using var testStage = new TestStage(contentFolder: content.Folder);

        IReadOnlyList<string> faults = await testStage.Stage.Content.AddKinds().Load();

        // The six edits give ten faults, compared in order. Moving number 2 to 12 in Home counts
        // twice, as one missing and one unknown text. Renaming Story counts four times: once for
        // the missing name, and once for each of the three texts under the new one.
        Assert.Equal(
            [
                """actors/antagonists.json, "Mama", localizeName: has no Indonesian. Write it before the |""",
                """places/warteg.json, "so_Scene - Warteg", placeName: has no words""",
                """shops/shops.json, "Toserba", randomPickOther: must not contain the shop itself""",
                """text: there is no "Story" in text. Did you mean "Storys"?""",
                """text/Home.json, "Home", texts.2: is missing. The game calls it Save""",
                """text/Home.json, "Home", texts.12: is never shown: the game does not know this number""",
                """text/Story.json, "Storys", texts.1: is never shown: the game does not know this number""",
                """text/Story.json, "Storys", texts.2: is never shown: the game does not know this number""",
                """text/Story.json, "Storys", texts.3: is never shown: the game does not know this number""",
                """text/Talk.json, "Talk", texts.5: has no English. Write it behind a |""",
            ],
            faults);
    }
}
