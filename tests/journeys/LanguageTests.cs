/*
 * Checks that a change of language reaches texts that are already visible or still waiting, while
 * chat lines that were sent keep their words. The tests drive a running game through GameDriver or
 * act directly on its systems, switch the language in the settings or by Localization.SetLocale,
 * and read the texts back. The chosen locale is static and outlives a test, so Dispose sets it
 * back to Indonesian. TextsOn gathers the texts of whole panels and notifications for comparison.
 */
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

/// <summary>Changing the language: all texts on the screen follow at once, except for chat messages that were sent before.</summary>
public sealed class LanguageTests : IDisposable
{
    private readonly GameDriver _driver = new();

    public void Dispose()
    {
        Localization.SetLocale(Locale.Indonesia);
        _driver.Dispose();
    }

    [Fact]
    public void Language_chosen_in_main_menu_applies_at_once_and_survives_restart()
    {
        _driver.Tap("settings").Tap("English").Tap("close");
        Assert.Equal("New Game", _driver.WaitFor<TextButton>("newGame").Text);

        Assert.Equal("New Game", _driver.Restart().WaitFor<TextButton>("newGame").Text);
        _driver.Tap("settings");
        Assert.Equal((int)Locale.English, Assert.IsType<Tabs>(_driver.Stage.Canvases.Find("language")).SelectedIndex);
    }

    [Fact]
    public void Visible_dialogue_line_changes_to_new_language_and_back()
    {
        _driver.BeginGame().GoTo("Area 1").GoTo("Warteg").TapVillager("Bu Nina").Tap("Ngobrol").WaitFor<Widget>("talk");
        var speech = (SpeechBox)_driver.Wait(seconds: 0.3f).Stage.Canvases.Find("speech")!;
        string before = speech.Page;

        Localization.SetLocale(Locale.English);
        // No time passes between the switch and this read, so the speech box must have its new
        // text at once and not only in a later frame.
        string after = speech.Page;
        Localization.SetLocale(Locale.Indonesia);

        Assert.NotEqual(before, after);
        Assert.Equal(before, speech.Page);
    }

    [Fact]
    public void Open_panels_switch_language_completely()
    {
        _driver.BeginGame();
        var differences = new List<string>();
        foreach (Type panel in ViewFactories.Panels.Keys)
        {
            Localization.SetLocale(Locale.Indonesia);
            UISystem.Panels.Push(panel);
            _driver.Wait(seconds: 0.1f);
            Localization.SetLocale(Locale.English);
            // TextsOn is lazy. The spread reads the texts now, while the panel is still on top.
            string[] switchedTexts = [.. TextsOn(UISystem.Panels.Top!.Root)];
            UISystem.Panels.Pop();

            // Opened a second time, in English from the start, the same panel serves as the
            // reference.
            UISystem.Panels.Push(panel);
            _driver.Wait(seconds: 0.1f);
            string[] expectedTexts = [.. TextsOn(UISystem.Panels.Top!.Root)];
            UISystem.Panels.Pop();
            // Except reports texts that the reference lacks, such as a label that stayed
            // Indonesian. It ignores order and repetition.
            differences.AddRange(switchedTexts.Except(expectedTexts).Select(text => $"{panel.Name}: {text}"));
        }
        Assert.Empty(differences);
    }

    [Fact]
    public void Name_of_existing_chest_switches_language()
    {
        _driver.BeginGame();
        Localization.SetLocale(Locale.English);
        Assert.Equal("Mother's Chest", SystemLocator.InventorySystem.MomStorage.Name);
    }

    [Fact]
    public void Queued_notification_switches_language()
    {
        _driver.BeginGame();
        for (int i = 0; i < 2; i++) SystemLocator.UISystem.Notify(GLOBAL.LocalizeData.ngobrol, icon: null); // the second one has to wait
        Localization.SetLocale(Locale.English);

        Element first = _driver.Stage.Canvases.Find("notification")!;
        // The first notification was already up before the switch, so only its successor matters
        // here. Both have the same name, which is why the elements themselves are compared.
        _driver.WaitUntil(() => _driver.Stage.Canvases.Find("notification") is { } next && next != first);
        Assert.Contains(GLOBAL.LocalizeData.ngobrol.English, TextsOn(_driver.Stage.Canvases.Find("notification")!));
    }

    [Fact]
    public void Queued_floating_text_switches_language()
    {
        _driver.BeginGame();
        StatUpNotif.AddExpAndNotify(SkillType.Cooking, 1);
        _driver.Wait(seconds: 0.5f);
        Localization.SetLocale(Locale.English);

        _driver.WaitUntil(() => _driver.FloatingText != "");
        Assert.Equal("<sprite=2>Cooking +1", _driver.FloatingText);
    }

    [Fact]
    public void Chat_message_and_answer_keep_language_in_which_they_were_sent()
    {
        _driver.BeginGame();
        ChatSystem chatSystem = SystemLocator.ChatSystem;
        ChatGraph chat = chatSystem.Find(_driver.Stage.Content.Get<QuestData>("Kangkung untuk Angga"), ChatReason.Start)!;
        chatSystem.RegisterChat(chat);
        _driver.Wait(seconds: 0.5f); // the villager is still typing
        Localization.SetLocale(Locale.English);
        ChatConversation conversation = chatSystem.Conversations.Values.Single();
        _driver.WaitUntil(() => conversation.Answers is not null);
        // The chat was registered in Indonesian but its question arrives after the switch, so it
        // counts as sent in English.
        var question = (ChoiceNode)chat.LastNode!;
        Assert.Equal(question.Question.English, conversation.Lines.Single().text);

        Localization.SetLocale(Locale.Indonesia);
        // The answer takes the language of the moment in which it is picked: an Indonesian line
        // below an English question.
        conversation.Answers!.Choices[0].OnPick!();
        Assert.Equal(question.Choices[0].Texts.Indonesia, conversation.Lines[^1].text);
    }

    /// <summary>
    /// Children come before their parent, at any depth. An element that is neither a label nor a
    /// paper window adds an empty string.
    /// </summary>
    private static IEnumerable<string> TextsOn(Element element) =>
        element.Children.SelectMany(TextsOn).Append((element as Label)?.Text ?? (element as PaperWindow)?.Title ?? "");
}
