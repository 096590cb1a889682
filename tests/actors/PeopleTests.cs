using engine.tests;

namespace actor.tests;

public sealed class PeopleTests
{
    [Fact]
    public void Everybody_in_the_village_can_be_drawn()
    {
        using var quiet = new QuietStage();

        var people = new People(quiet.Stage);

        Assert.Equal(21, people.Table.People.Length);
        Assert.Empty(quiet.Faults);
    }

    [Fact]
    public void All_mistakes_of_a_wrong_table_are_named_at_once()
    {
        string folder = Path.Combine(AppContext.BaseDirectory, "content", "people");
        string json = File.ReadAllText(Path.Combine(folder, "people.json"))
            .Replace("\"hair\": \"ikat\"", "\"hair\": \"ikta\"")
            .Replace("\"cap\": \"laguna\"", "\"cap\": \"lagoon\"")
            .Replace("\"Baju Pulang\": [1,", "\"Baju Pulang\": [99,");

        IReadOnlyList<string> mistakes = PeopleTable.Read(json).FindMistakes(Path.Combine(folder, "parts"));

        Assert.Equal(
            [
                "reza.hair: there is no part 'm-hair-ikta-front'",
                "mang-pepeng.colours.cap: there is no colour 'lagoon'",
                "outfits.Baju Pulang: there is no costume 99",
            ],
            mistakes);
    }
}
