/*
 * Writes small content folders to the disk and compares the faults reported on loading with an
 * exact list. Each test writes its JSON files with Write, opens a stage on the temporary folder,
 * registers the kinds of content with their checks and awaits Load. The lists are compared in
 * order, so a change in wording or in the sequence of checks shows up here.
 */
using localization;
using outfit;

namespace item.tests;

public sealed class ItemValidationTests : IDisposable
{
    /// <summary>
    /// Valid texts in both languages, without braces so that they fit into any item. They keep the
    /// items free of faults other than the intended ones. In the raw strings below, double braces
    /// insert a value and single ones belong to the JSON.
    /// </summary>
    private const string Texts = """
        "itemName": "Apel | Apple", "itemDescription": "Renyah. | Crisp."
        """;

    /// <summary>
    /// Each test gets a folder of its own, so files of one test can't appear in the faults of
    /// another.
    /// </summary>
    private readonly string _content = Directory.CreateTempSubdirectory("pelundi-test-").FullName;

    /// <summary>
    /// The items refer to this picture as "items/dot", without the extension. It exists so that no
    /// icon is reported as missing.
    /// </summary>
    public ItemValidationTests() => Write("items/dot.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>""");

    public void Dispose() => Directory.Delete(_content, recursive: true);

    [Fact]
    public async Task Content_check_reports_invalid_items_and_duplicate_ids()
    {
        // Each entry but the first "Apel" of a pair of equal ids has one fault of its own;
        // "Pisang" is at fault only for repeating id 1. The comma after the last entry has to be
        // tolerated.
        Write("items/food.json", $$"""
            [
              { "id": 1, "name": "Apel", "icon": "items/dot", {{Texts}}, "price": { "money": -1 } },
              { "id": 2, "name": "Gajah", "icon": "items/dot", {{Texts}}, "energyGain": 900 },
              { "id": 1, "name": "Pisang", "icon": "items/dot", {{Texts}} },
              { "id": 3, "name": "Angin", "icon": "items/dot", {{Texts}}, "maxStack": 0 },
              { "id": 4, "name": "Bayam", "icon": "items/dot", {{Texts}}, "type": "Sayur" },
            ]
            """);
        // The hat also has id 1, yet no duplicate is expected: ids are compared only within a
        // kind.
        Write("costumes/hats.json", """
            { "id": 1, "name": "Caping", "costumeName": "Caping | Straw Hat", "socket": "Outer", "price": { "coin": -5 } }
            """);
        using var testStage = new TestStage(contentFolder: _content);

        IReadOnlyList<string> faults = await testStage.Stage.Content
            .Kind<ItemData>("items", static item => item.id).Check<ItemData>(ItemData.Validate)
            .Kind<CostumeData>("costumes").Value(BilingualText.Parse).Load();

        // The order is not that of the file: values out of range come before the duplicate id and
        // the missing pan picture, and costumes come before items although they are registered
        // later.
        Assert.Equal(
            [
                """costumes/hats.json, "Caping", price: must not be below 0""",
                """items/food.json, "Apel", price: must not be below 0""",
                """items/food.json, "Gajah", energyGain: must be from 0 to 100, not 900""",
                """items/food.json, "Angin", maxStack: must be at least 1, not 0""",
                "items/food.json, \"Pisang\", id: is taken by \"Apel\"",
                """items/food.json, "Bayam", inPan: is missing: food that can be cooked needs one""",
            ],
            faults);
    }

    [Fact]
    public async Task Content_check_reports_recipes_without_ingredients_outputs_or_pan_pictures()
    {
        Write("items/food.json", $$"""
            [
              { "id": 1, "name": "Apel", "icon": "items/dot", {{Texts}} },
              { "id": 2, "name": "Apel Goreng", "icon": "items/dot", {{Texts}}, "type": "Makanan" },
            ]
            """);
        // Each recipe leads to a single fault. "Angin Goreng" is reported for its count of 0 but
        // not for the missing pan picture of "Apel", and "Lapar" only for its outputs, since "any"
        // counts as ingredients.
        Write("recipes/cooking.json", """
            [
              { "id": 1, "name": "Angin Goreng", "note": "?", "allEntry": [{ "materials": { "Apel": 0 }, "outputs": { "Apel": 1 } }] },
              { "id": 2, "name": "Lapar", "note": "?", "allEntry": [{ "any": { "Buah": 2 }, "outputs": {} }] },
              { "id": 3, "name": "Rahasia", "note": "?", "allEntry": [] },
              { "id": 4, "name": "Apel Goreng", "note": "?", "allEntry": [{ "materials": { "Apel": 2 }, "outputs": { "Apel Goreng": 1 } }] }
            ]
            """);
        using var testStage = new TestStage(contentFolder: _content);

        // Items are registered without their own check, so only faults of recipes can appear.
        IReadOnlyList<string> faults = await testStage.Stage.Content
            .Kind<ItemData>("items").Kind<Recipe>("recipes").Check<Recipe>(Recipe.Validate).Value(BilingualText.Parse).Load();

        Assert.Equal(
            [
                "recipes/cooking.json, \"Angin Goreng\", allEntry[0]: needs at least 1 of each item",
                "recipes/cooking.json, \"Lapar\", allEntry[0].outputs: needs at least one item",
                "recipes/cooking.json, \"Rahasia\", allEntry: needs at least one variant",
                "recipes/cooking.json, \"Apel Goreng\", allEntry[0].materials: \"Apel\" has no inPan, and would be invisible in the pan",
            ],
            faults);
    }

    /// <summary>
    /// Creates the subfolder if needed, which lets several files share one, and replaces a file
    /// that exists.
    /// </summary>
    private void Write(string file, string text)
    {
        string path = Path.Combine(_content, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
