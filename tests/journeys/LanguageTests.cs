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

/// <summary>Changing the language: all texts on the screen follow at once.</summary>
public sealed class LanguageTests : IDisposable
{
    private readonly Play _play = new();

    public void Dispose()
    {
        Localization.SetLocale(Locale.Indonesia);
        _play.Dispose();
    }

    [Fact]
    public void Language_chosen_in_main_menu_applies_at_once_and_survives_restart()
    {
        _play.Tap("settings").Tap("English").Tap("close");
        Assert.Equal("New Game", _play.See<TextButton>("newGame").Text);

        Assert.Equal("New Game", _play.Restart().See<TextButton>("newGame").Text);
        _play.Tap("settings");
        Assert.Equal((int)Locale.English, Assert.IsType<Tabs>(_play.Stage.Canvases.Find("language")).Chosen);
    }

    [Fact]
    public void Visible_dialogue_line_restarts_in_new_language()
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
    public void Open_panels_switch_language_completely()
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
    public void Existing_names_and_queued_notifications_switch_language_too()
    {
        _play.BeginGame();
        StatUpNotif.Teach(SkillType.Cooking, 1);
        _play.Wait(seconds: 0.5f);
        for (int i = 0; i < 2; i++) SystemLocator.UISystem.Notify(GLOBAL.LocalizeData.ngobrol, icon: null); // the second one has to wait
        Localization.SetLocale(Locale.English);

        Assert.Equal("Mother's Chest", SystemLocator.InventorySystem.MomStorage.Name);
        Element first = _play.Stage.Canvases.Find("notification")!;
        _play.WaitUntil(() => _play.Stage.Canvases.Find("notification") is { } next && next != first);
        Assert.Contains(GLOBAL.LocalizeData.ngobrol.English, WordsOn(_play.Stage.Canvases.Find("notification")!));
        _play.WaitUntil(() => _play.Stage.Canvases.Find("overHead") is Label { Text: not "" });
        Assert.Equal("<sprite=2>Cooking +1", ((Label)_play.Stage.Canvases.Find("overHead")!).Text);
    }

    [Fact]
    public void Chat_message_and_answer_keep_language_in_which_they_were_sent()
    {
        _play.BeginGame();
        ChatSystem phone = SystemLocator.ChatSystem;
        ChatGraph letter = phone.Find(_play.Stage.Content.Get<QuestData>("Kangkung untuk Angga"), "start")!;
        phone.RegisterChat(letter);
        _play.Wait(seconds: 0.5f); // the villager is still typing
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
