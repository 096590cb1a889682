using localization;

namespace journeys;

/// <summary>Checks that the other tests notice missing texts.</summary>
public sealed class MissingTextTests
{
    [Fact]
    public void Test_fails_when_game_shows_missing_text()
    {
        using GameDriver driver = new GameDriver().BeginGame();
        driver.Stage.Content.Get<LocaleStringGroup>("Home").Texts.Remove(2); // shown at the bed

        Exception? failure = Record.Exception(() => driver.TapBed().WaitFor<Widget>("Tidur"));

        Assert.Contains("#Home.2", failure?.Message);
    }
}
