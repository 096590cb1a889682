/*
 * Checks that people, looks, costumes and things can be drawn by PersonPictures, and that an
 * unknown id or a faulty table ends up in the log. Each test makes its own TestStage and then a
 * PersonPictures on it, whose constructor already checks the tables. Mistakes are logged rather
 * than thrown, so the tests judge by LoggedErrors at the end.
 */
namespace actor.tests;

public sealed class PersonPicturesTests
{
    [Fact]
    public void Every_person_can_be_drawn_with_every_expression_look_and_costume()
    {
        using var testStage = new TestStage();
        testStage.Stage.Pictures.IsRendering = true;
        var personPictures = new PersonPictures(testStage.Stage);
        Expression[] faces = Enum.GetValues<Expression>();
        PeopleTable table = personPictures.Table;

        string[] looks = [.. table.Looks.All.Select(static look => LookTable.KeyOf(look.Person, look.Name))];
        string[] personIds = [.. table.People.Concat(table.PortraitOnly).Select(static person => person.Id)];
        IEnumerable<int> costumes = table.Costumes.Select(static costume => costume.Id);
        // "eni" is left out of the calls to Doll; the last doll is the player's, wearing all
        // costumes at once. The first doll also serves below to draw the things from the table of
        // moves.
        PaperDoll[] dolls =
            [.. personIds.Where(static id => id != "eni").Select(id => personPictures.Doll(id)!), personPictures.PlayerDoll(costumes)];

        // Heads are drawn for only one doll of each body, whereas bodies and limbs are drawn for
        // each doll. Looks add a portrait with the normal expression and a body, and costumes
        // appear singly as well as all together on the player.
        Picture[] pictures =
        [
            .. personIds.SelectMany(id => faces.Select(face => personPictures.Portrait(id, face))),
            .. looks.Select(look => personPictures.Portrait(look, Expression.Normal)),
            .. personIds.Select(personPictures.Icon),
            .. dolls.DistinctBy(static doll => doll.Person.Body).SelectMany(static doll => Enum.GetValues<Face>().SelectMany(doll.Head)),
            .. dolls.SelectMany(doll => doll.Limb(BodyPart.Body).Concat(table.Moves.CutOuts.Keys.SelectMany(doll.Limb))),
            .. looks.SelectMany(look => personPictures.Doll(look)!.Limb(BodyPart.Body)),
            .. table.Moves.Things.Keys.SelectMany(dolls[0].Prop),
            .. costumes.Select(personPictures.CostumeIcon),
            .. costumes.Select(personPictures.CostumeOnDummy),
            personPictures.PlayerIcon(costumes),
            personPictures.PlayerPortrait(Expression.Normal, costumes),
        ];
        Task loading = testStage.Stage.Pictures.Prepare(pictures, 0.1f);
        testStage.StepUntil(() => loading.IsCompleted);

        // Guards against a table that was read only in part: with no people there would be little
        // to draw and no error to log.
        Assert.Equal(21, table.People.Length);
        Assert.Empty(testStage.LoggedErrors);
    }

    [Fact]
    public void Unknown_person_is_logged_and_shown_as_placeholder()
    {
        using var testStage = new TestStage();
        var personPictures = new PersonPictures(testStage.Stage);

        Assert.Same(testStage.Stage.Pictures.Get("ui/missing"), personPictures.Icon("budi"));
        Assert.Contains("budi", Assert.Single(testStage.LoggedErrors).Text);
    }

    [Fact]
    public void All_mistakes_in_the_tables_of_people_are_logged_at_once()
    {
        // Declared before the stage, so it is disposed after it; the stage reads its content from
        // this folder.
        using var content = new ContentCopy();
        content.ReplaceText("people/people.json", "\"hair\": \"ikat\"", "\"hair\": \"ikta\"");
        content.ReplaceText("people/people.json", "\"cap\": \"laguna\"", "\"cap\": \"lagoon\"");
        content.ReplaceText("people/looks.json", "\"top-kemeja\", \"outer-handuk\"", "\"top-kemeja\", \"outer-handul\"");
        content.ReplaceText("people/looks.json", "\"olivia\": \"menyamar\"", "\"olivia\": \"menyelam\"");
        content.ReplaceText("people/moves.json", "\"koh-afen\": \"flipCoin\"", "\"koh-afen\": \"flipCoins\"");
        content.ReplaceText("people/moves.json", "{\"thing\": \"gunting-emas-tutup\"}", "{\"thing\": \"gunting-perak\"}");
        content.ReplaceText("people/parts/body/m-top-kaus.part", "@trim\"", "@trims\"");
        using var testStage = new TestStage(contentFolder: content.Folder);

        _ = new PersonPictures(testStage.Stage);

        // The seven replacements above give seven lines in one log entry, in the order people,
        // looks, moves, parts. A misspelt value can be reported as the name built from it: the
        // hair "ikta" of reza becomes the part 'm-hair-ikta-front'.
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
            Assert.Single(testStage.LoggedErrors).Text);
    }
}
