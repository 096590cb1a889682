/*
 * Plays simulated lives in unusual ways and checks that the story still reaches certain cutscenes
 * in time. Each test begins a life and calls LiveUntil with a condition, a last day and, if
 * needed, a way of playing. Successive calls continue the same life, so each phase starts on the
 * day on which the one before it ended.
 */
using dialog.tests;
using engine.tests;
using playthroughs;
using time;

namespace detours;

/// <summary>Unusual ways to play, after which the story must be able to continue.</summary>
public sealed class WayOnTests
{
    [Fact]
    public void Player_who_only_works_for_a_month_can_catch_up_with_the_story()
    {
        using var life = new Life();
        Newcomer she = life.Begin("Indra");
        life.LiveUntil(static () => Date.Now.GetDayOfStory() == 32, lastDay: 32, she.OnlyWork);

        // Without a way of playing, the default one applies again. From day 32 she has until day
        // 60 to see both cutscenes.
        life.LiveUntil(() => life.HasSeen("Lunas") && life.HasSeen("Indra Hangout1"), lastDay: 60);
    }

    [Fact]
    public void Player_who_only_follows_guides_and_quests_misses_no_cutscene()
    {
        using var life = new Life();
        Newcomer she = life.Begin("Indra");
        life.LiveUntil(() => life.HasSeen("Reza FirstMeet"), lastDay: 3, she.DoAsSheIsTold);
        life.LiveUntil(() => HasMetAll(life), lastDay: 8, she.DoAsSheIsTold);
        life.LiveUntil(() => life.HasSeen("Bapak Menelepon"), lastDay: 16, she.DoAsSheIsTold);
    }

    [Fact]
    public void Player_who_fails_at_cooking_and_crafting_can_continue_the_story()
    {
        using var life = new Life();
        // Must be set before the first LiveUntil, so that the whole life is played clumsily.
        life.Begin("Indra").Errands.IsClumsy = true;
        life.LiveUntil(() => life.HasSeen("Kabar Pelundi"), lastDay: 9);
    }

    [Fact]
    public void Save_from_an_older_version_continues_with_new_cutscenes()
    {
        const string newScene = "cutscenes/Telur Dadar.scene";
        using var content = new ContentCopy();
        // Must happen before the life is created, which loads its content from this folder.
        File.Delete(Path.Combine(content.Folder, newScene)); // the story ended there
        using var life = new Life(content.Folder);
        life.Begin("Indra");
        life.LiveUntil(static () => Date.Now.GetDayOfStory() == 12, lastDay: 12);

        // File.Copy throws if the target exists, so this also proves that the scene was really
        // absent until now. Restart must follow, for the running game to find it.
        File.Copy(Path.Combine(QuietStage.RealContent, newScene), Path.Combine(content.Folder, newScene));
        life.Restart();
        life.LiveUntil(() => life.HasSeen("Enam Koper"), lastDay: 20);
    }

    private static bool HasMetAll(Life life) =>
        Array.TrueForAll(["Indra", "Angga", "Azril", "Reza"], man => life.HasSeen($"{man} FirstMeet"));
}
