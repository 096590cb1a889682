using dialog.tests;
using engine.tests;

namespace actor.tests;

public sealed class PeopleTests
{
    [Fact]
    public void Every_person_can_be_drawn_with_every_expression_look_and_costume()
    {
        using var quiet = new QuietStage();
        quiet.Stage.Pictures.IsRendering = true;
        var personPictures = new PersonPictures(quiet.Stage);
        Expression[] faces = Enum.GetValues<Expression>();
        PeopleTable table = personPictures.Table;

        string[] looks = [.. table.Looks.All.Select(static look => LookTable.Call(look.Person, look.Name))];
        string[] everybody = [.. table.People.Concat(table.PortraitOnly).Select(static person => person.Id)];
        IEnumerable<int> costumes = table.Costumes.Select(static costume => costume.Id);
        PaperDoll[] dolls = [.. everybody.Where(static id => id != "eni").Select(id => personPictures.Doll(id)!),
            personPictures.DressedDoll(costumes)];

        Picture[] pictures =
        [
            .. everybody.SelectMany(id => faces.Select(face => personPictures.Portrait(id, face))),
            .. looks.Select(look => personPictures.Portrait(look, Expression.Normal)),
            .. everybody.Select(personPictures.Icon),
            .. dolls.DistinctBy(static doll => doll.Person.Body).SelectMany(static doll => Enum.GetValues<Face>().SelectMany(doll.Head)),
            .. dolls.SelectMany(doll => doll.Limb(BodyPart.Body).Concat(table.Moves.CutOuts.Keys.SelectMany(doll.Limb))),
            .. looks.SelectMany(look => personPictures.Doll(look)!.Limb(BodyPart.Body)),
            .. table.Moves.Things.Keys.SelectMany(dolls[0].Thing),
            .. costumes.Select(personPictures.CostumeIcon),
            .. costumes.Select(personPictures.OnDummy),
            personPictures.DressedIcon(costumes),
            personPictures.Dressed(Expression.Normal, costumes),
        ];
        Task ready = quiet.Stage.Pictures.Prepare(pictures, 0.1f);
        quiet.StepUntil(() => ready.IsCompleted);

        Assert.Equal(21, table.People.Length);
        Assert.Empty(quiet.Faults);
    }

    [Fact]
    public void Unknown_person_is_logged_and_shown_as_placeholder()
    {
        using var quiet = new QuietStage();
        var personPictures = new PersonPictures(quiet.Stage);

        Assert.Same(quiet.Stage.Pictures.Get("ui/missing"), personPictures.Icon("budi"));
        Assert.Contains("budi", Assert.Single(quiet.Faults).Text);
    }

    [Fact]
    public void All_mistakes_in_the_tables_of_people_are_logged_at_once()
    {
        using var content = new ContentCopy();
        content.Change("people/people.json", "\"hair\": \"ikat\"", "\"hair\": \"ikta\"");
        content.Change("people/people.json", "\"cap\": \"laguna\"", "\"cap\": \"lagoon\"");
        content.Change("people/looks.json", "\"top-kemeja\", \"outer-handuk\"", "\"top-kemeja\", \"outer-handul\"");
        content.Change("people/looks.json", "\"olivia\": \"menyamar\"", "\"olivia\": \"menyelam\"");
        content.Change("people/moves.json", "\"koh-afen\": \"flipCoin\"", "\"koh-afen\": \"flipCoins\"");
        content.Change("people/moves.json", "{\"thing\": \"gunting-emas-tutup\"}", "{\"thing\": \"gunting-perak\"}");
        content.Change("people/parts/body/m-top-kaus.part", "@trim\"", "@trims\"");
        using var quiet = new QuietStage(content: content.Folder);

        _ = new PersonPictures(quiet.Stage);

        Assert.Equal(
            """
            people has mistakes:
            people/people.json, reza.hair: there is no part 'm-hair-ikta-front'
            people/people.json, mang-pepeng.colours.cap: there is no colour 'lagoon'
            people/looks.json, indra.kali.wear: there is no part 'm-outer-handul'
            people/looks.json, places.Warteg.olivia: there is no look 'menyelam'
            people/moves.json, clips.openSomething[2].things.Thing: there is no thing 'gunting-perak'
            people/moves.json, own.koh-afen: there is no clip 'flipCoins'
            people/parts/body/m-top-kaus.part: there is no colour placeholder '@trims'
            """,
            Assert.Single(quiet.Faults).Text);
    }
}
