/*
 * Checks how a content store turns JSON and script files into linked objects, and how it words the
 * faults it finds. Each test writes files into its own temporary folder with Write, loads them,
 * and looks at the assets or the faults. The shared Load registers places and items and collects
 * log lines in _logLines; tests that need other rules build their own store and use the fault list
 * that its Load returns. The private types at the end are the content model, and their required
 * members, defaults and throwing setters are part of what is tested. Dispose deletes the folder
 * with all its files.
 */
using System.Numerics;

namespace engine.tests;

public sealed class ContentTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-test-").FullName;
    private readonly List<LogLine> _logLines = [];

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Assets_refer_to_each_other_by_name_even_in_cycles()
    {
        // Each place names the other, so no reading order could have both ready in time; names
        // must be resolved after the objects exist.
        Write("places/home.json", """{ "name": "Home", "gates": { "Street": [3, 4.5] }, "neighbors": ["Street"] }""");
        Write("places/street.json", """{ "name": "Street", "gates": { "Home": [0, 1] }, "neighbors": ["Home"] }""");

        ContentStore store = await Load();

        Place home = store.Get<Place>("Home"), street = store.Get<Place>("Street");
        Assert.Same(street, home.Neighbors[0]);
        Assert.Same(home, street.Neighbors[0]);
        // Place is compared by reference, so this lookup succeeds only if the key in Gates is the
        // very object that the store returns.
        Assert.Equal(new Vector2(3, 4.5f), home.Gates[street]);
    }

    [Fact]
    public async Task Flags_and_colors_are_read()
    {
        // A flags field takes several names separated by commas, here 1 | 64. The color's hex
        // pairs are scaled to the range 0 to 1, so FF becomes 1.
        Write("places/all.json", """
            [{ "name": "Home", "gates": {}, "open": "Mon, Sun" }, { "name": "Street", "gates": {}, "light": "#FF0000" }]
            """);

        ContentStore store = await Load();

        Assert.Equal(Days.Mon | Days.Sun, store.Get<Place>("Home").Open);
        Assert.Equal(new Color(1, 0, 0), store.Get<Place>("Street").Light);
    }

    [Fact]
    public async Task Missing_optional_field_keeps_its_default()
    {
        Write("places/home.json", """{ "name": "Home", "gates": {} }""");

        ContentStore store = await Load();

        // Fields without "required" keep what their initializer sets: Tue for Open and null for
        // Light.
        Assert.Equal(Days.Tue, store.Get<Place>("Home").Open);
        Assert.Null(store.Get<Place>("Home").Light);
    }

    [Fact]
    public async Task Assets_are_listed_in_the_order_of_their_files_or_by_label()
    {
        Write("places/home.json", """{ "name": "Home", "gates": {} }""");
        Write("places/street.json", """{ "name": "Street", "gates": {}, "labels": ["outdoors"] }""");

        ContentStore store = await Load();

        Place home = store.Get<Place>("Home"), street = store.Get<Place>("Street");
        Assert.Equal([home, street], store.All<Place>());
        // Place has no member for labels; the store keeps them itself and filters by them here.
        Assert.Equal([street], store.All<Place>("outdoors"));
    }

    [Fact]
    public async Task File_may_have_a_byte_order_mark_comments_and_trailing_commas()
    {
        // WriteAllText writes UTF-8 without a byte order mark, so the leading character is what
        // puts one into the file.
        Write("places/home.json", '\uFEFF' + """
            // saved by an editor that adds a byte order mark
            { "name": "Home", "gates": {}, }
            """);

        ContentStore store = await Load();

        Assert.NotNull(store.Find<Place>("Home"));
    }

    [Fact]
    public async Task Unknown_name_finds_no_asset()
    {
        Write("places/home.json", """{ "name": "Home", "gates": {} }""");
        ContentStore store = await Load();
        Assert.Null(store.Find<Place>("Street"));
    }

    [Fact]
    public async Task One_file_may_hold_a_list_of_assets_of_different_types()
    {
        // "is" selects the concrete record from the maps given to Choice in Load. A bare "dig" is
        // short for an object that has nothing but its "is".
        Write("items/all.json", """
            [
              { "name": "Apple", "is": "food", "price": { "coins": 5 }, "energy": 12 },
              { "name": "Spade", "is": "tool", "price": { "coins": 90, "tickets": 1 }, "uses": ["dig", { "is": "sell", "at": "07:30" }] }
            ]
            """);

        ContentStore store = await Load();

        Assert.Equal(12, store.Get<Food>("Apple").Energy);
        // The content leaves out the tickets, so the parameter's default of 0 applies and the two
        // prices are equal.
        Assert.Equal(new Price(5), store.Get<Item>("Apple").Price);
        Tool spade = Assert.Single(store.All<Tool>());
        Assert.Equal(new Price(90, 1), spade.Price);
        Assert.IsType<Dig>(spade.Uses[0]);
        // The text "07:30" reaches TimeOnly through the converter that Load registers with Value.
        Assert.Equal(new TimeOnly(7, 30), Assert.IsType<Sell>(spade.Uses[1]).At);
    }

    [Fact]
    public async Task Content_rule_that_throws_is_reported_with_the_asset_it_checked()
    {
        Write("places/all.json", """[{ "name": "Home", "gates": {} }, { "name": "Moon", "gates": {}, "neighbors": ["Home"] }]""");
        // The rule has two ways to complain. Home has no neighbors, so it throws; Moon has one, so
        // it returns a field with a message. The exception must become a fault of Home and must
        // not keep Moon from being checked.
        ContentStore store = new ContentStore(_folder, new Log())
            .Kind<Place>("places")
            .Check<Place>(static place =>
                place.Neighbors.Count == 0 ? throw new OverflowException("Too far.") : [("neighbors", "leads nowhere")]);

        Assert.Equal(
            [
                "places/all.json, \"Home\": cannot be checked: Too far.",
                "places/all.json, \"Moon\", neighbors: leads nowhere",
            ],
            await store.Load());
    }

    [Fact]
    public async Task Content_can_leave_out_the_prefix_of_a_name()
    {
        Write("places/all.json", """
            [
              { "name": "Home", "gates": {}, "neighbors": ["Street", "Map - Street"] },
              { "name": "Map - Street", "gates": {}, "neighbors": ["Hom"] }
            ]
            """);
        // With a prefix, short and full names mean the same asset: "Street" and "Map - Street"
        // both lead to one place, and "Home" is stored as "Map - Home".
        ContentStore store = new ContentStore(_folder, new Log()).Kind<Place>("places", prefix: "Map - ");

        string fault = Assert.Single(await store.Load());

        // The fault names the asset by its full name, but repeats the wrong reference and suggests
        // a name in the short form.
        Assert.Equal("""places/all.json, "Map - Street", neighbors[0]: there is no "Hom" in places. Did you mean "Home"?""", fault);
        Place home = store.Get<Place>("Home"), street = store.Get<Place>("Street");
        // Both spellings gave the same object, hence the same place twice.
        Assert.Equal([street, street], home.Neighbors);
        Assert.Same(home, store.Get<Place>("Map - Home"));
        Assert.Equal("Map - Home", home.Name);
    }

    [Fact]
    public async Task Script_is_named_after_its_file_and_a_wrong_line_skips_only_that_line()
    {
        Write("places/home.json", """{ "name": "Home", "gates": {} }""");
        // The name "Morning" comes from the file name through the factory passed to Script; the
        // text holds one place name per line.
        Write("walks/Morning.walk", "Home\nMoon\nHome");

        ContentStore store = new ContentStore(_folder, new Log())
            .Kind<Place>("places")
            .Script<Walk>("walks", "walk", name => new Walk(name), ReadWalk);

        string fault = Assert.Single(await store.Load());
        Assert.StartsWith("walks/Morning.walk, line 2: there is no \"Moon\" in places", fault);
        Assert.Equal([store.Get<Place>("Home"), store.Get<Place>("Home")], store.Get<Walk>("Morning").Places);
    }

    [Fact]
    public async Task Deferred_check_of_a_script_sees_all_others_complete()
    {
        // Enough for several threads, as scripts are read in parallel.
        string[] names = [.. Enumerable.Range(100, count: 300).Select(number => $"{number}")];
        Write("places/home.json", """{ "name": "Home", "gates": {} }""");
        // Each script has a bad line of its own, which ties every expected fault to its file. The
        // two good lines leave each walk with 2 places when it is complete.
        foreach (string name in names) Write($"walks/{name}.walk", $"Home\nMoon {name}\nHome");

        IReadOnlyList<string> faults = await new ContentStore(_folder, new Log())
            .Kind<Place>("places")
            .Script<Walk>("walks", "walk", name => new Walk(name), (walk, script) =>
            {
                ReadWalk(walk, script);
                // The count is taken when the deferred check runs. Counting directly after
                // ReadWalk could miss walks that other threads are still reading, and give less
                // than 300.
                script.DeferCheck(() =>
                    script.AddFault(4, $"{script.Names.All<Walk>().Count(other => other.Places.Count == 2)} are complete"));
            })
            .Load();

        // Faults must come in the order of files and then lines, however the threads finished. The
        // names all have three digits, so sorting them as text or as numbers gives the same order.
        Assert.Equal(names.SelectMany(name => (string[])
        [
            $"walks/{name}.walk, line 2: there is no \"Moon {name}\" in places",
            $"walks/{name}.walk, line 4: 300 are complete",
        ]), faults);
    }

    [Fact]
    public async Task All_content_faults_are_reported_at_once_with_file_asset_and_field()
    {
        // One mistake can cause two faults: the misspelled "prise" is unknown, and "price" is
        // therefore missing. The second asset has a bad "is", so its repeated name "Apple" is not
        // reported as well.
        Write("items/food.json", """
            [
              { "name": "Apple", "is": "food", "prise": { "coins": 5 }, "energy": 1.5 },
              { "name": "Apple", "is": "fod", "price": {} },
              { "is": "food" },
              { "name": "Pear", "is": "food", "price": { "coins": -5 }, "energy": null }
            ]
            """);
        // Foods and tools are both items and share their names, so this Pear clashes with the one
        // in food.json. Its fields are still checked.
        Write("items/tools.json", """
            [
              { "name": "Pear", "is": "tool", "price": { "coins": "many" }, "uses": ["dig", "fly", { "is": "sell", "at": "noon" }] }
            ]
            """);
        Write("places/broken.json", "{\n \"name\": \"Cave\"\n \"gates\": {}\n}");
        Write("places/double.json", "{\n \"name\": \"Pond\",\n \"name\": \"Lake\"\n}");
        // Names are case-sensitive, so "street" is a fault, while a place may list itself as a
        // neighbor.
        Write("places/home.json",
            """
            { "name": "Home", "gates": { "Streat": [1, 2], "Street": [1] }, "neighbors": ["Home", "street"], "open": "Mon, Moonday" }
            """);
        Write("places/street.json", """{ "name": "Street", "gates": [], "neighbors": "Home", "light": "red", "open": "" }""");

        ContentStore store = await Load();

        // Everything is expected in a single log line. Files are sorted by path, so items come
        // first although Load registers places first. Within a file, faults of whole assets,
        // counted from 1, precede those found by field.
        Assert.Equal("""
            Faults in the content: 21
            items/food.json, asset 2: "is" must be one of food, tool, not "fod"
            items/food.json, asset 3: has no name
            items/food.json, "Apple", prise: is not known here. Did you mean "price"?
            items/food.json, "Apple", energy: needs a whole number, not 1.5
            items/food.json, "Apple", price: is missing
            items/food.json, "Pear", price.coins: must cost something
            items/food.json, "Pear", energy: needs a whole number, not null
            items/tools.json, asset 1: the name "Pear" is taken by an asset in items/food.json
            items/tools.json, "Pear", price.coins: needs a whole number, not "many"
            items/tools.json, "Pear", uses[1]: "is" must be one of dig, sell, not "fly"
            items/tools.json, "Pear", uses[2].at: must be a time like 07:30
            places/broken.json: cannot be read from line 3 on: '"' is invalid after a value. Expected either ',', '}', or ']'.
            places/double.json: cannot be read: Duplicate property 'name' encountered during deserialization.
            places/home.json, "Home", gates.Streat: there is no "Streat" in places. Did you mean "Street"?
            places/home.json, "Home", gates.Street: needs two numbers in [ ], not [1]
            places/home.json, "Home", neighbors[1]: there is no "street" in places. Did you mean "Street"?
            places/home.json, "Home", open: must be one of Mon, Tue, Sun, not "Mon, Moonday"
            places/street.json, "Street", gates: needs names and values in { }, not []
            places/street.json, "Street", neighbors: needs a list in [ ], not "Home"
            places/street.json, "Street", light: 'red' is not a color like #F4B440.
            places/street.json, "Street", open: must be one of Mon, Tue, Sun, not ""
            """, Assert.Single(_logLines).Text);
        Assert.Empty(store.Get<Place>("Street").Gates); // a faulty collection is empty, not null
    }

    [Fact]
    public async Task Missing_picture_or_sound_is_reported_by_field_and_replaced_by_a_placeholder()
    {
        Write("pets/cat.json", """{ "name": "Cat", "look": "pets/cat", "voice": "sfx/meow" }""");
        // The store of a real stage is used here, because pictures and sounds are loaded besides
        // the JSON. The folder holds neither of the two files.
        using var stage = new Stage(new Platform { DataFolder = _folder, ContentFolder = _folder });

        IReadOnlyList<string> faults = await stage.Content.Kind<Pet>("pets").Load();

        Assert.Equal(
        [
            """pets/cat.json, "Cat", look: "pets/cat" is missing or broken""",
            """pets/cat.json, "Cat", voice: "sfx/meow" is missing or broken""",
        ], faults);
        Pet cat = stage.Content.Get<Pet>("Cat");
        // Despite the faults the asset exists and its members can be used: the picture is a square
        // of 64 and the sound has no length.
        Assert.Equal(new Rect(0, 0, 64, 64), cat.Look.Bounds);
        Assert.Equal(0, cat.Voice.Seconds);
    }

    [Fact]
    public async Task Duplicate_asset_id_is_reported()
    {
        Write("people/all.json", """[{ "name": "Indra", "id": 1 }, { "name": "Angga", "id": 2 }, { "name": "Reza", "id": 1 }]""");

        // The second argument tells the store which value must be unique. Indra comes first and
        // keeps the id 1, so the later Reza is blamed. Person has no name member; the names in the
        // fault come from the store.
        IReadOnlyList<string> faults = await new ContentStore(_folder, new Log()).Kind<Person>("people", person => person.Id).Load();

        Assert.Equal(["people/all.json, \"Reza\", id: is taken by \"Indra\""], faults);
    }

    /// <summary>
    /// Loads the folder with the setup most tests share. The faults that the store returns are not
    /// passed on; a test that wants them reads _logLines, which is why the listener is added before
    /// loading. The message of the FormatException thrown by the time converter becomes the text of
    /// the fault, behind the path of its field.
    /// </summary>
    private async Task<ContentStore> Load()
    {
        var log = new Log();
        log.Written += _logLines.Add;
        ContentStore store = new ContentStore(_folder, log)
            .Kind<Place>("places")
            .Kind<Item>("items")
            .Choice<Item>(new Dictionary<string, Type> { ["food"] = typeof(Food), ["tool"] = typeof(Tool) })
            .Choice<Use>(new Dictionary<string, Type> { ["dig"] = typeof(Dig), ["sell"] = typeof(Sell) })
            .Value(text => TimeOnly.TryParse(text, out TimeOnly time) ? time : throw new FormatException("must be a time like 07:30"));
        await store.Load();
        return store;
    }

    /// <summary>
    /// Adds the place named on each line. Attempt turns an exception into a fault of that line and
    /// lets the loop go on. Lines are counted from 1 for the reader of a fault, hence the - 1 for
    /// the list.
    /// </summary>
    private static void ReadWalk(Walk walk, ContentScript script)
    {
        for (int line = 1; line <= script.Lines.Count; line++)
        {
            string name = script.Lines[line - 1];
            script.Attempt(line, () => walk.Places.Add(script.Names.Get<Place>(name)));
        }
    }

    /// <summary>
    /// Creates the subfolder first, since writing a file into a missing folder throws. The file is
    /// given relative to the test's folder.
    /// </summary>
    private void Write(string file, string json)
    {
        string path = Path.Combine(_folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, json);
    }

    /// <summary>
    /// Each day has a bit of its own, so that several can be combined in one value.
    /// </summary>
    [Flags]
    private enum Days { Mon = 1, Tue = 2, Sun = 64 }

    /// <summary>
    /// A class and not a record, so two places are equal only if they are the same object. This
    /// keeps a place usable as a key in Gates, even where places refer to each other in a circle.
    /// </summary>
    private sealed class Place
    {
        public required string Name { get; init; }
        public required IReadOnlyDictionary<Place, Vector2> Gates { get; init; }
        public IReadOnlyList<Place> Neighbors { get; init; } = [];
        public Days Open { get; init; } = Days.Tue;
        public Color? Light { get; init; }
    }

    private sealed record Person(int Id);
    private sealed record Pet(Picture Look, Sound Voice);

    private abstract record Item
    {
        public required Price Price { get; init; }
    }

    private sealed record Food : Item
    {
        public int Energy { get; init; }
    }

    private sealed record Tool : Item
    {
        public List<Use> Uses { get; init; } = [];
    }

    private readonly record struct Price(int Coins, int Tickets = 0)
    {
        /// <summary>
        /// Setting zero or less throws, and the message appears in the fault: coins of -5 give
        /// "price.coins: must cost something".
        /// </summary>
        public int Coins { get; init => field = value > 0 ? value : throw new FormatException("must cost something"); } = Coins;
    }

    private abstract record Use;
    private sealed record Dig : Use;
    private sealed record Sell(TimeOnly At) : Use;

    /// <summary>
    /// Starts empty under the name of its file; ReadWalk then fills Places line by line.
    /// </summary>
    private sealed record Walk(string Name)
    {
        public List<Place> Places { get; } = [];
    }
}
