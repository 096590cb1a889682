/*
 * Shows dialogue boxes in the running game: single lines by different speakers, a sign without a
 * speaker, and questions with priced or timed answers. Page starts the game at a place at 08:30
 * and then runs the dialogue. ShowQuestion builds on ShowLine, which finds the villager's actor
 * and passes its speaker info to ShowText. All of them drive one shared presenter, where the order
 * of ShowText, Next and ShowChoices decides what is on screen.
 */
using actor;
using core;
using dialog;
using userInterface;

namespace pictures;

/// <summary>Dialogues in the running game.</summary>
internal sealed class DialogPages(Stage stage, Action<string, string> startAt)
{
    private const string Invitation =
        "Pagi, Ayu! Aku baru panen cabai di kebun. Nanti sore mau ikut membuat sambal di rumahku? Ibu pasti senang kamu datang.";
    private const string LongLine =
        "Good morning, [player]! I have just picked the chillies in the garden behind the house, and there are far too many of them. "
        + "Will you help me make sambal this afternoon? Mother would be so glad.";

    /// <summary>
    /// Read from the dialogue system on every use, so no presenter is kept from one page to the
    /// next.
    /// </summary>
    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    /// <summary>
    /// In the answers, default stands for a choice without a price. The other choices name the
    /// kinds of cost that their buttons have to show, alone or combined.
    /// </summary>
    public ScreenshotPage[] All =>
    [
        Page("talk", "Area 1", () => ShowQuestion("Angga", Expression.Senang, Invitation, seconds: 8,
            ("Mau! Aku bawa kelapa muda.", default),
            ("Kutraktir es cendol, yuk!", new ChoicePrice(coin: 25)),
            ("Jalan berdua saja, yuk?", new ChoicePrice(communication: 3)))),
        Page("talk-indra", "Area 4", () => ShowLine("Indra", Expression.Normal, "Tujuh puluh dua senti. Pas buat kamu duduk.")),
        Page("talk-angga", "Area 1", () =>
            ShowLine("Angga", Expression.Senang, "Air pasang jam lima. Aku jemput, ya? Bawa topi, jangan bawa Mang Pepeng.")),
        Page("talk-azril", "Area 3", () => ShowLine("Azril", Expression.Malu, "Aku cuma lewat. Tadi juga. Yang sebelumnya juga.")),
        Page("talk-reza", "Cafe", () => ShowLine("Reza", Expression.Kaget, "Kamu datang! Kopinya belum jadi. Senyumnya sudah.")),
        Page("talk-villager", "Area 2", () => ShowLine("Bu Nina", Expression.Senang, "Makan dulu, Nduk. Galau itu lauk belakangan.")),
        Page("talk-antagonist", "Rumah Ibu", () => ShowLine("Mama", Expression.Marah, "Kursinya masih tiga ratus. Kamu pulang, kan?")),
        Page("talk-player", "Area 1", () =>
        {
            ShowLine("Angga", Expression.Senang, "Ikut, yuk!");
            // ShowLine has already called Next once to complete the line. This second call moves
            // on from it, so that the player's reply can follow.
            Presenter.Next();
            ShowText(SpeakerInfo.OfPlayer(Expression.Malu), "Aku... lihat jadwal dulu.");
        }),
        Page("talk-eni", "Area 1", () => ShowText(SpeakerInfo.Of(
            new ActorRenderData(GLOBAL.PersonPictures, "eni"), "Eni", isPlayer: false, Expression.Marah, actor: null), "Honk.")),
        Page("talk-sign", "Area 2", () => ShowText(SpeakerInfo.Empty, "Warteg buka pukul 08:00 sampai 20:00.")),
        Page("talk-refused", "Area 2", () =>
        {
            // The price of 2000 coins is set high so that the choice is refused when it is
            // clicked.
            ShowQuestion("Bu Nina", Expression.Kaget, "Mau bantu Ibu, Nduk?", seconds: 0,
                ("Bu, aku sudah kenyang.", default), ("Kubayari semuanya, Bu!", new ChoicePrice(coin: 2000)));
            // Gives the answers 30 frames to appear. The button is then found by the text of its
            // answer, so both strings have to stay the same.
            stage.StepFrames(30);
            ((UIButton)stage.Canvases.Find("Kubayari semuanya, Bu!")!).Click();
        }),
        Page("talk-six", "Area 4", () => ShowQuestion("Suster Wulan", Expression.Sedih, LongLine, seconds: 8,
            ("Of course I will come along!", new ChoicePrice(coin: 1250)),
            ("I would rather stay at home.", new ChoicePrice(kupon: 2)),
            ("My legs hurt from last night.", new ChoicePrice(ads: true)),
            ("I know a much better recipe.", new ChoicePrice(communication: 2, intelligence: 1)),
            ("Yes.", default),
            ("Let us go for a run instead!", new ChoicePrice(coin: 10, fitness: 2, kupon: 1)))),
    ];

    /// <summary>
    /// The place should be one where the villager of the dialogue can be found, as the actor is
    /// looked up only after the game has started there.
    /// </summary>
    private ScreenshotPage Page(string name, string place, Action showDialog) => new(name, _ =>
    {
        startAt(place, "08:30");
        showDialog();
    });

    /// <summary>
    /// Takes the speaker from the live actor rather than from the content alone, so the game must
    /// be running before this is called.
    /// </summary>
    private void ShowLine(string villager, Expression face, string line) =>
        ShowText(SystemLocator.ActorSystem.FindActor(stage.Content.Get<NPCData>(villager)).GetSpeakerInfo(face), line);

    /// <summary>
    /// Shows the question, moves on from it and then offers the answers in the order given. The
    /// seconds become the time limit of the whole set, as with the 8 seconds of "talk".
    /// </summary>
    private void ShowQuestion(string villager, Expression face, string question, float seconds,
        params (string Text, ChoicePrice Price)[] answers)
    {
        ShowLine(villager, face, question);
        // The line is already complete after ShowLine, so this call goes past it to the point
        // where choices can be shown.
        Presenter.Next();
        var choices = new DialogChoiceSet { TimeLimit = seconds };
        foreach ((string text, ChoicePrice price) in answers) choices.AddChoice(text, onPick: null, price);
        // The choices get the same speaker and face as the question, so the portrait does not
        // change between the two.
        Presenter.ShowChoices(SystemLocator.ActorSystem.FindActor(stage.Content.Get<NPCData>(villager)).GetSpeakerInfo(face), choices);
    }

    /// <summary>Shows a line completely.</summary>
    private static void ShowText(SpeakerInfo speaker, string line)
    {
        // The presenter reveals a line over time. Calling Next straight away completes it, so the
        // picture does not depend on how far the text has come.
        Presenter.ShowText(line, speaker);
        Presenter.Next();
    }
}
