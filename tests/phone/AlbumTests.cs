/*
 * Checks which photos Album shows for each villager, and in which order. The test writes its own
 * scripts into a ContentCopy, loads them through a TestStage, marks cutscenes as seen in a
 * CutsceneSystem and compares the resulting groups.
 */
using cutscene;
using flows;
using time;

namespace phone.tests;

public sealed class AlbumTests : IDisposable
{
    private readonly ContentCopy _content = new();
    private TestStage? _testStage;

    /// <summary>
    /// The stage reads from the copied folder, so it is disposed first. It is null if the test ends
    /// before creating it.
    /// </summary>
    public void Dispose()
    {
        _testStage?.Dispose();
        _content.Dispose();
    }

    [Fact]
    public void Album_sorts_photos_by_person_and_by_the_date_on_which_they_were_seen()
    {
        Write("Pulang", "~ picture Pulang", "~ together", "  ~ picture Satu Kursi while they talk");
        Write("Utang", "~ picture Lunas", "~ picture Pulang");
        Write("Enam Koper", "~ picture Enam Koper");
        Write("Kunci Biru", "~ picture Amplop Ceria");
        _testStage = new TestStage(contentFolder: _content.Folder);
        Task loading = _testStage.Stage.Content.AddKinds().Load();
        _testStage.StepUntil(() => loading.IsCompleted);

        var cutscenes = new CutsceneSystem();
        Assert.Empty(Album.GetPicturesByVillager(cutscenes));
        MarkSeen("Kunci Biru", day: 9);
        MarkSeen("Pulang", day: 9); // the earlier one in the story
        MarkSeen("Utang", day: 12, year: 1);

        // Utang was seen in year 1, so Lunas precedes Amplop Ceria despite its later day. The
        // picture Pulang occurs in two seen scripts but is listed once, and Enam Koper is missing
        // because it was never marked as seen.
        Assert.Equal(
            ["Pak Danu: Lunas, Amplop Ceria", "Mama: Pulang, Satu Kursi"],
            Album.GetPicturesByVillager(cutscenes).Select(static photos => $"{photos.Key.name}: {string.Join(", ", photos.Value)}"));

        void MarkSeen(string cutscene, int day, int year = 2) =>
            cutscenes.SetComplete(_testStage.Stage.Content.Get<CutsceneGraph>(cutscene), new Date(day, Month.Jan, year));
    }

    private void Write(string cutscene, params string[] lines) =>
        File.WriteAllLines(Path.Combine(_content.Folder, "cutscenes", $"{cutscene}.scene"), lines);
}
