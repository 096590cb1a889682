/*
 * Checks that loading content reports mistakes in the authors' files as readable messages. The
 * test writes small item and costume files into a temporary folder, loads them through a quiet
 * stage, and compares the whole list of faults. Dispose deletes the folder after the stage is
 * gone.
 */
using engine.tests;
using outfit;

namespace item.tests;

public sealed class ItemCheckTests : IDisposable
{
    private readonly string _content = Directory.CreateTempSubdirectory("pelundi-test-").FullName;

    public void Dispose() => Directory.Delete(_content, recursive: true);

    [Fact]
    public async Task Authors_are_told_what_cannot_be_sold_or_eaten_and_which_ids_are_taken()
    {
        Directory.CreateDirectory(Path.Combine(_content, "items"));
        File.WriteAllText(Path.Combine(_content, "items", "dot.svg"), """<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>""");
        // The comma after the last item is deliberate input too: it must not appear among the
        // faults.
        File.WriteAllText(Path.Combine(_content, "items", "food.json"), """
            [
              { "id": 1, "name": "Apel", "icon": "items/dot", "price": { "money": -1 } },
              { "id": 2, "name": "Gajah", "icon": "items/dot", "energyGain": 900 },
              { "id": 1, "name": "Pisang", "icon": "items/dot" },
            ]
            """);
        Directory.CreateDirectory(Path.Combine(_content, "costumes"));
        File.WriteAllText(Path.Combine(_content, "costumes", "hats.json"), """{ "id": 1, "name": "Caping", "socket": "Outer", "price": { "coin": -5 } }""");
        using var quiet = new QuietStage(content: _content);

        // Only items are given an id selector, so the hat may have id 1 like the apple.
        IReadOnlyList<string> faults = await quiet.Stage.Content.Kind<ItemData>("items", static item => item.id).Kind<CostumeData>("costumes").Load();

        // Costumes come first, although items were registered first. The later owner of an id is
        // blamed, not the earlier one.
        Assert.Equal(
            [
                """costumes/hats.json, "Caping", price: must not be below 0""",
                """items/food.json, "Apel", price: must not be below 0""",
                """items/food.json, "Gajah", energyGain: must be from 0 to 100, not 900""",
                "items/food.json, \"Pisang\", id: is taken by \"Apel\"",
            ],
            faults);
    }
}
