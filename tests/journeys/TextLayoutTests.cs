using System.Text.Json;
using System.Text.Json.Nodes;
using core;
using localization;
using minigame;
using phone;
using quest;
using screens;
using userInterface;

namespace journeys;

/// <summary>Layout of texts in both languages: they fit their widgets and don't overlap.</summary>
public sealed class WordsTests : IDisposable
{
    private readonly Play _play = new Play().BeginGame();
    private readonly List<string> _tooLong = [];

    public void Dispose()
    {
        Localization.SetLocale(Locale.Indonesia);
        _play.Dispose();
    }

    [Theory]
    [InlineData(Locale.Indonesia)]
    [InlineData(Locale.English)]
    public void Texts_fit_their_widgets_and_button_labels_stay_on_one_line(Locale language)
    {
        Localization.SetLocale(language);
        _play.Tap("phone").Tap("ride").Tap("so_Scene - Warteg").Wait(seconds: 0.1f);
        Measure(UISystem.Panels.Top!.Root);
        UISystem.Panels.PopTo(typeof(HUD));
        foreach (Type panel in ViewTemplates.Panels.Keys) Read(() => UISystem.Panels.Push(panel));
        foreach (WorkShop place in _play.Stage.Content.All<WorkShop>())
        {
            Read(() => UISystem.Panels.Push<WorkShopPanel>(jobs => jobs.Set(place)));
        }
        // The notice board shows eight quests at a time.
        foreach (QuestData[] some in _play.Stage.Content.All<QuestData>().Chunk(8))
        {
            JsonNode asked = JsonSerializer.SerializeToNode(new { progress = some.Select(static quest => new { quest.id }) })!;
            SystemLocator.QuestSystem.NewGame();
            SystemLocator.QuestSystem.Load(asked);
            Read(() => UISystem.Panels.Push<QuestPanel>());
        }

        Assert.Empty(_tooLong);
    }

    private void Read(Action open)
    {
        open();
        _play.Wait(seconds: 0.1f);
        Measure(UISystem.Panels.Top!.Root);
        UISystem.Panels.Pop();
    }

    private void Measure(Element element, Element? paper = null)
    {
        if (!element.IsVisible) return;
        if (element is Label { Text.Length: > 0 } words && paper is not null)
        {
            Rect place = words.SeenFrom(paper);
            bool isBroken = paper is TextButton && !words.Text.Contains('\n') && words.Size.Y > 1.5f * words.Style.LineHeight;
            if (isBroken || place.X < -1 || place.Right > paper.Size.X + 1) _tooLong.Add($"{words.Text} ({paper})");
        }
        Element[] beside = [.. element.Children.Where(static child => child.IsVisible && HoldsWords(child))];
        for (int i = 1; i < beside.Length; i++)
        {
            if (Touch(beside[i - 1].Place, beside[i].Place)) _tooLong.Add($"{TextOf(beside[i - 1])} | {TextOf(beside[i])}");
        }
        if (element is Widget or Image { Source: not null }) paper = element;
        foreach (Element child in element.Children) Measure(child, paper);
    }

    private static bool HoldsWords(Element element) => element is Label { Text.Length: > 0 } or Row { Children.Count: > 0 };
    private static string? TextOf(Element element) => element is Label words ? words.Text : element.ToString();

    private static bool Touch(Rect a, Rect b) =>
        MathF.Min(a.Right, b.Right) - MathF.Max(a.X, b.X) > 1 && MathF.Min(a.Bottom, b.Bottom) - MathF.Max(a.Y, b.Y) > 12;
}
