using cutscene;
using dialog.tests;
using engine.tests;
using flows;
using time;

namespace phone.tests;

public sealed class AlbumTests : IDisposable
{
    private readonly ContentCopy _content = new();
    private QuietStage? _quiet;

    public void Dispose()
    {
        _quiet?.Dispose();
        _content.Dispose();
    }

    [Fact]
    public void Album_sorts_photos_by_person_and_by_the_date_on_which_they_were_seen()
    {
        Write("Pulang", "~ picture Pulang", "~ together", "  ~ picture Satu Kursi while they talk");
        Write("Utang", "~ picture Lunas", "~ picture Pulang");
        Write("Enam Koper", "~ picture Enam Koper");
        Write("Kunci Biru", "~ picture Amplop Ceria");
        _quiet = new QuietStage(content: _content.Folder);
        Task reading = _quiet.Stage.Content.AddKinds().Load();
        _quiet.StepUntil(() => reading.IsCompleted);

        var scenes = new CutsceneSystem();
        Assert.Empty(Album.Of(scenes));
        See("Kunci Biru", day: 9);
        See("Pulang", day: 9); // the earlier one in the story
        See("Utang", day: 12, year: 1);

        Assert.Equal(
            ["Pak Danu: Lunas, Amplop Ceria", "Mama: Pulang, Satu Kursi"],
            Album.Of(scenes).Select(static photos => $"{photos.Key.name}: {string.Join(", ", photos.Value)}"));

        void See(string scene, int day, int year = 2) =>
            scenes.SetComplete(_quiet.Stage.Content.Get<CutsceneGraph>(scene), new Date(day, Month.Jan, year));
    }

    private void Write(string scene, params string[] lines) =>
        File.WriteAllLines(Path.Combine(_content.Folder, "cutscenes", $"{scene}.scene"), lines);
}
