/*
 * Checks People on a QuietStage: its pictures can be drawn, an unknown id falls back to a
 * placeholder, and PeopleTable finds the mistakes in a faulty table. The first two tests read
 * faults from the stage; the last needs no stage and gets the mistakes back as a list.
 */
using engine.tests;

namespace actor.tests;

public sealed class PeopleTests
{
    [Fact]
    public void Everybody_can_be_drawn_with_every_face_and_costume()
    {
        using var quiet = new QuietStage();
        quiet.Stage.Pictures.HasViewer = true;
        var people = new People(quiet.Stage);
        Expression[] faces = Enum.GetValues<Expression>();
        PeopleTable table = people.Table;

        // Those in PortraitOnly are drawn as portraits only, without icon or sheet. Costumes are
        // drawn as single icons and then all at once on one portrait and one sheet.
        Picture[] pictures =
        [
            .. table.People.Concat(table.PortraitOnly).SelectMany(person => faces.Select(face => people.Portrait(person.Id, face))),
            .. table.People.SelectMany(person => (Picture[])[people.Icon(person.Id), people.Sheet(person.Id)]),
            .. table.Costumes.Select(costume => people.CostumeIcon(costume.Id)),
            people.Dressed(Expression.Normal, table.Costumes.Select(costume => costume.Id)),
            people.DressedSheet(table.Costumes.Select(costume => costume.Id)),
        ];
        Task ready = quiet.Stage.Pictures.Prepare(pictures, 0.1f);
        quiet.StepUntil(() => ready.IsCompleted);

        Assert.Equal(21, table.People.Length);
        Assert.Empty(quiet.Faults);
    }

    [Fact]
    public void Whoever_is_unknown_is_reported_and_shown_as_a_flower()
    {
        using var quiet = new QuietStage();
        var people = new People(quiet.Stage);

        Assert.Same(quiet.Stage.Pictures.Get("ui/missing"), people.Icon("budi"));
        Assert.Contains("budi", Assert.Single(quiet.Faults).Text);
    }

    [Fact]
    public void All_mistakes_of_a_wrong_table_are_named_at_once()
    {
        string folder = Path.Combine(AppContext.BaseDirectory, "content", "people");
        // The text is changed in memory, so the file stays as it is for other tests.
        string json = File.ReadAllText(Path.Combine(folder, "people.json"))
            .Replace("\"hair\": \"ikat\"", "\"hair\": \"ikta\"")
            .Replace("\"cap\": \"laguna\"", "\"cap\": \"lagoon\"");

        // The parts folder is needed to tell that no part has the name built from "ikta".
        IReadOnlyList<string> mistakes = PeopleTable.Read(json).FindMistakes(Path.Combine(folder, "parts"));

        Assert.Equal(
            [
                "reza.hair: there is no part 'm-hair-ikta-front'",
                "mang-pepeng.colours.cap: there is no colour 'lagoon'",
            ],
            mistakes);
    }
}
