/*
 * Removes a text from the loaded content and checks that the journey then fails with a message
 * that names its group and number.
 */
using localization;

namespace journeys;

public sealed class TextTests
{
    [Fact]
    public void A_journey_fails_when_it_shows_a_text_that_is_missing()
    {
        using Play play = new Play().BeginGame();
        play.Stage.Content.Get<LocaleStringGroup>("Home").Texts.Remove(2); // it stands at her bed

        Exception? failure = Record.Exception(() => play.TapBed().See<Widget>("Tidur"));

        Assert.Contains("#Home.2", failure?.Message);
    }
}
