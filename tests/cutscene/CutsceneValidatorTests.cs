/*
 * Writes faulty cutscene files into a content folder and checks that loading the content reports
 * each fault with its file and line. Loading returns the faults as a list and does not throw, so
 * one load covers both files. The list is compared whole and in order, so nothing else in the
 * folder may yield a fault.
 */
using flows;

namespace cutscene.tests;

public sealed class CutsceneValidatorTests
{
    [Fact]
    public async Task Content_check_reports_unusable_spots_and_doors_in_cutscenes()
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
            ~ Pak Danu at the safe
            """);
        File.WriteAllText(Path.Combine(content.Folder, "cutscenes", "Kebun Ibu.scene"), """
            in Rumah Ibu
            spots in Rumah Ibu
              the roof: 300 250
              the moon: 300 250, out of reach
              the lamp: 300 120, dances
            spots in Bank
              the safe: 300 120, looks left

            ~ Mama at the moon
            ~ Mama at the safe
            ~ told: [itemquest]!
              | [itemquest]!
            """);
        using var testStage = new TestStage(contentFolder: content.Folder);

        IReadOnlyList<string> faults = await testStage.Stage.Content.AddKinds().Load();

        testStage.LoggedErrors.Clear();
        Assert.Equal(
            [
                "cutscenes/Kebun Ibu.scene, line 3: \"the roof\" is not walkable. If nobody walks there, write \"out of reach\" behind it",
                "cutscenes/Kebun Ibu.scene, line 5: \"dances\" is none of these: Stand, SitFront, SitSide, SitTable, Sleep",
                "cutscenes/Kebun Ibu.scene, line 10: so_Scene - Rumah Ibu has no spot \"the safe\"",
                "cutscenes/Kebun Ibu.scene, line 11: contains [itemquest], but this cutscene is about no demand",
                "cutscenes/Kebun Ibu.scene, line 12: contains [itemquest], but this cutscene is about no demand",
                "cutscenes/Pulang.scene, line 4: so_Scene - Rumah Ibu has no spot \"the moon\"",
                "cutscenes/Pulang.scene, line 6: so_Scene - Rumah Ibu has no door to so_Scene - Bank",
                "cutscenes/Pulang.scene, line 11: so_Scene - Bank has no spot \"the gap\"",
                "cutscenes/Pulang.scene, line 13: so_Scene - Bank has no spot \"the safe\"",
            ],
            faults);
    }
}
