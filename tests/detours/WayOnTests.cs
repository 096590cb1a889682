/*
 * Lives through the story with a player who only works, only obeys, fails at every task or comes
 * from older content, and checks that the cutscenes still come. LiveUntil carries one life forward
 * until its condition holds, with lastDay as the limit. State carries over between the calls of a
 * test, so their order matters.
 */
using dialog.tests;
using engine.tests;
using lives;
using time;

namespace detours;

/// <summary>Whatever she does or leaves undone, her story waits for her and goes on.</summary>
public sealed class WayOnTests
{
    [Fact]
    public void Who_does_nothing_but_work_for_a_month_catches_up()
    {
        using var life = new Life();
        Newcomer she = life.Begin("Indra");
        // Stops on the very day that is also the limit, so this phase only lets the month pass.
        life.LiveUntil(static () => Date.Now.GetDayOfStory() == 32, lastDay: 32, she.OnlyWork);

        life.LiveUntil(() => life.HasSeen("Lunas") && life.HasSeen("Indra Hangout1"), lastDay: 60);
    }

    [Fact]
    public void Who_goes_only_where_she_is_told_to_misses_nothing()
    {
        using var life = new Life();
        Newcomer she = life.Begin("Indra");
        life.LiveUntil(() => life.HasSeen("Reza FirstMeet"), lastDay: 3, she.DoAsSheIsTold);
        // Reza was already met in the phase before, so this one waits for the other three men.
        life.LiveUntil(() => HasMetAll(life), lastDay: 8, she.DoAsSheIsTold);
        life.LiveUntil(() => life.HasSeen("Bapak Menelepon"), lastDay: 16, she.DoAsSheIsTold);
    }

    [Fact]
    public void Who_makes_a_mess_of_all_that_she_cooks_and_crafts_hears_how_it_goes_on()
    {
        using var life = new Life();
        life.Begin("Indra").Errands.IsClumsy = true;
        life.LiveUntil(() => life.HasSeen("Kabar Pelundi"), lastDay: 9);
    }

    [Fact]
    public void Who_began_in_an_older_version_goes_on_with_what_is_new()
    {
        const string newScene = "cutscenes/Telur Dadar.scene";
        using var content = new ContentCopy();
        // The life below reads this folder, so the scene has to be gone before it is created.
        File.Delete(Path.Combine(content.Folder, newScene)); // there her story ended
        using var life = new Life(content.Folder);
        life.Begin("Indra");
        life.LiveUntil(static () => Date.Now.GetDayOfStory() == 12, lastDay: 12);

        File.Copy(Path.Combine(QuietStage.RealContent, newScene), Path.Combine(content.Folder, newScene));
        // The scene is copied in while the life is on day 12. Only after this restart can it be
        // played, and "Enam Koper" has to follow by day 20.
        life.Restart();
        life.LiveUntil(() => life.HasSeen("Enam Koper"), lastDay: 20);
    }

    /// <summary>
    /// The order of the meetings does not matter. One missing cutscene, such as "Azril FirstMeet",
    /// makes the result false.
    /// </summary>
    private static bool HasMetAll(Life life) =>
        Array.TrueForAll(["Indra", "Angga", "Azril", "Reza"], man => life.HasSeen($"{man} FirstMeet"));
}
