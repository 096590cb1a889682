using chat;
using core;
using dialog;
using item;
using localization;
using player;
using quest;
using screens;
using userInterface;

namespace journeys;

/// <summary>She can change the language whenever she likes, and all that she sees speaks it at once.</summary>
public sealed class LanguageTests : IDisposable
{
    private readonly Play _play = new();

    public void Dispose()
    {
        Localization.SetLocale(Locale.Indonesia);
        _play.Dispose();
    }

    [Fact]
    public void She_chooses_it_before_she_can_read_a_word_and_finds_it_again()
    {
        _play.Tap("settings").Tap("English").Tap("close");
        Assert.Equal("New Game", _play.See<TextButton>("newGame").Text);

        Assert.Equal("New Game", _play.Restart().See<TextButton>("newGame").Text);
        _play.Tap("settings");
        Assert.Equal((int)Locale.English, Assert.IsType<Tabs>(_play.Stage.Canvases.Find("language")).Chosen);
    }

    [Fact]
    public void In_the_middle_of_a_line_he_begins_it_anew()
    {
        _play.BeginGame().GoTo("Area 1").GoTo("Warteg").TapVillager("Bu Nina").Tap("Ngobrol").See<Widget>("talk");
        var speech = (SpeechBox)_play.Wait(seconds: 0.3f).Stage.Canvases.Find("speech")!;
        string before = speech.Page;

        Localization.ChosenLocale = Locale.English;
        string after = speech.Page;
        Localization.ChosenLocale = Locale.Indonesia;

        Assert.NotEqual(before, after);
        Assert.Equal(before, speech.Page);
    }

    [Fact]
    public void What_is_open_reads_as_if_it_had_never_spoken_another()
    {
        _play.BeginGame();
        var wrong = new List<string>();
        foreach (Type panel in ViewTemplates.Panels.Keys)
        {
            Localization.SetLocale(Locale.Indonesia);
            UISystem.Panels.Push(panel);
            _play.Wait(seconds: 0.1f);
            Localization.SetLocale(Locale.English);
            string[] changed = [.. WordsOn(UISystem.Panels.Top!.Root)];
            UISystem.Panels.Pop();

            UISystem.Panels.Push(panel);
            _play.Wait(seconds: 0.1f);
            string[] fresh = [.. WordsOn(UISystem.Panels.Top!.Root)];
            UISystem.Panels.Pop();
            wrong.AddRange(changed.Except(fresh).Select(words => $"{panel.Name}: {words}"));
        }
        Assert.Empty(wrong);
    }

    [Fact]
    public void What_has_its_name_already_or_waits_to_be_read_speaks_it_too()
    {
        _play.BeginGame();
        StatUpNotif.Teach(SkillType.Cooking, 1);
        _play.Wait(seconds: 0.5f);
        for (int i = 0; i < 2; i++) SystemLocator.UISystem.Mention(GLOBAL.LocalizeData.ngobrol, icon: null); // one after the other
        Localization.SetLocale(Locale.English);

        Assert.Equal("Mother's Chest", SystemLocator.InventorySystem.MomStorage.Name);
        Element first = _play.Stage.Canvases.Find("notification")!;
        _play.WaitUntil(() => _play.Stage.Canvases.Find("notification") is { } next && next != first);
        Assert.Contains(GLOBAL.LocalizeData.ngobrol.English, WordsOn(_play.Stage.Canvases.Find("notification")!));
        _play.WaitUntil(() => _play.Stage.Canvases.Find("overHead") is Label { Text: not "" });
        Assert.Equal("<sprite=2>Cooking +1", ((Label)_play.Stage.Canvases.Find("overHead")!).Text);
    }

    [Fact]
    public void A_letter_speaks_the_language_in_which_it_comes_and_so_does_her_answer()
    {
        _play.BeginGame();
        ChatSystem phone = SystemLocator.ChatSystem;
        ChatGraph letter = phone.Find(_play.Stage.Content.Get<QuestData>("Kangkung untuk Angga"), "start")!;
        phone.RegisterChat(letter);
        _play.Wait(seconds: 0.5f); // he is at it
        Localization.SetLocale(Locale.English);
        ChatConversation letters = phone.Conversations.Values.Single();
        _play.WaitUntil(() => letters.Answers is not null);
        var question = (ChoiceNode)letter.LastNode!;
        Assert.Equal(question.Question.English, letters.Lines.Single().text);

        Localization.SetLocale(Locale.Indonesia);
        letters.Answers!.Choices[0].OnPick!();
        Assert.Equal(question.Choices[0].Texts.Indonesia, letters.Lines[^1].text);
    }

    private static IEnumerable<string> WordsOn(Element element) =>
        element.Children.SelectMany(WordsOn).Append((element as Label)?.Text ?? (element as Panel)?.Title ?? "");
}
