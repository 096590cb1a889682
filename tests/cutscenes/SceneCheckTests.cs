/*
 * Loads a cutscene that sends people to missing spots and through a missing door, and checks the
 * faults an author gets to read. Valid lines stand between the wrong ones, so the exact list also
 * proves that they are not reported.
 */
using dialog.tests;
using engine.tests;
using flows;

namespace cutscene.tests;

public sealed class SceneCheckTests
{
    [Fact]
    public async Task An_author_reads_where_a_scene_wants_somebody_who_cannot_be_there()
    {
        using var content = new ContentCopy();
        File.WriteAllText(Path.Combine(content.Folder, "cutscenes", "Pulang.scene"), """
            in Rumah Ibu

            ~ Mama at the gap
            ~ Mama at the moon
            ~ Mama leaves to Area 1
            ~ Mama leaves to Bank
            -> di bank

            == di bank
            ~ now in Bank
            ~ Pak Danu at the gap
            ~ Pak Danu at the counter
            """);
        using var quiet = new QuietStage(content: content.Folder);

        IReadOnlyList<string> faults = await quiet.Stage.Content.AddKinds().Load();

        quiet.Faults.Clear();
        Assert.Equal(
            [
                "cutscenes/Pulang.scene, line 4: so_Scene - Rumah Ibu has no spot \"the moon\"",
                "cutscenes/Pulang.scene, line 6: so_Scene - Rumah Ibu has no door to so_Scene - Bank",
                "cutscenes/Pulang.scene, line 11: so_Scene - Bank has no spot \"the gap\"",
            ],
            faults);
    }
}
