using playthroughs;
using time;

namespace unusualPlay;

/// <summary>Unusual ways to play, after which the story must be able to continue.</summary>
public sealed class UnusualPlayTests
{
    [Fact]
    public void Player_who_only_works_for_a_month_can_catch_up_with_the_story()
    {
        using var game = new Playthrough();
        SimulatedPlayer player = game.CreatePlayerWhoLikes("Indra");
        game.PlayUntil(static () => Date.Now.GetDayOfStory() == 32, lastDay: 32, player.PlayWorkDay);

        game.PlayUntil(() => game.HasSeen("Lunas") && game.HasSeen("Indra Hangout1"), lastDay: 60);
    }

    [Fact]
    public void Player_who_only_follows_guides_and_quests_meets_the_bachelors_and_continues_the_story()
    {
        using var game = new Playthrough();
        SimulatedPlayer player = game.CreatePlayerWhoLikes("Indra");
        game.PlayUntil(() => game.HasSeen("Reza FirstMeet"), lastDay: 3, player.PlayGuidedDay);
        game.PlayUntil(() => HasMetAll(game), lastDay: 8, player.PlayGuidedDay);
        game.PlayUntil(() => game.HasSeen("Bapak Menelepon"), lastDay: 16, player.PlayGuidedDay);
    }

    [Fact]
    public void Player_who_fails_at_cooking_and_crafting_can_continue_the_story()
    {
        using var game = new Playthrough();
        game.CreatePlayerWhoLikes("Indra").Actions.IsClumsy = true;
        game.PlayUntil(() => game.HasSeen("Kabar Pelundi"), lastDay: 9);
    }

    [Fact]
    public void Save_from_an_older_version_continues_with_new_cutscenes()
    {
        const string newCutscene = "cutscenes/Telur Dadar.scene";
        using var content = new ContentCopy();
        File.Delete(Path.Combine(content.Folder, newCutscene)); // the story ended there
        using var game = new Playthrough(content.Folder);
        game.CreatePlayerWhoLikes("Indra");
        game.PlayUntil(static () => Date.Now.GetDayOfStory() == 12, lastDay: 12);

        File.Copy(Path.Combine(TestStage.GameContentFolder, newCutscene), Path.Combine(content.Folder, newCutscene));
        game.SaveAndRestart();
        game.PlayUntil(() => game.HasSeen("Enam Koper"), lastDay: 20);
    }

    private static bool HasMetAll(Playthrough game) =>
        Array.TrueForAll(["Indra", "Angga", "Azril", "Reza"], bachelor => game.HasSeen($"{bachelor} FirstMeet"));
}
