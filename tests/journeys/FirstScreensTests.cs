namespace journeys;

public sealed class FirstScreensTests
{
    [Fact]
    public void The_game_starts_with_its_main_menu()
    {
        using var play = new Play();
        play.Tap("newGame");
    }
}
