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
public sealed class TextLayoutTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame();
    private readonly List<string> _layoutFaults = [];

    public void Dispose()
    {
        Localization.SetLocale(Locale.Indonesia);
        _driver.Dispose();
    }

    [Theory]
    [InlineData(Locale.Indonesia)]
    [InlineData(Locale.English)]
    public void Texts_fit_their_widgets_and_button_labels_stay_on_one_line(Locale language)
    {
        Localization.SetLocale(language);
        _driver.Tap("phone").Tap("ride").TapOnMap("Warteg").Wait(seconds: 0.1f);
        Measure(UISystem.Panels.Top!.Root);
        UISystem.Panels.PopTo(typeof(HUD));
        foreach (Type panel in ViewFactories.Panels.Keys) MeasurePanel(() => UISystem.Panels.Push(panel));
        foreach (WorkShop workShop in _driver.Stage.Content.All<WorkShop>())
        {
            MeasurePanel(() => UISystem.Panels.Push<WorkShopPanel>(workPanel => workPanel.Set(workShop)));
        }
        // The notice board shows eight quests at a time.
        foreach (QuestData[] quests in _driver.Stage.Content.All<QuestData>().Chunk(8))
        {
            JsonNode savedQuests = JsonSerializer.SerializeToNode(new { progress = quests.Select(static quest => new { quest.id }) })!;
            SystemLocator.QuestSystem.NewGame();
            SystemLocator.QuestSystem.Load(savedQuests);
            MeasurePanel(() => UISystem.Panels.Push<QuestPanel>());
        }

        Assert.Empty(_layoutFaults);
    }

    private void MeasurePanel(Action open)
    {
        open();
        _driver.Wait(seconds: 0.1f);
        Measure(UISystem.Panels.Top!.Root);
        UISystem.Panels.Pop();
    }

    private void Measure(Element element, Element? container = null)
    {
        if (!element.IsVisible) return;
        if (element is Label { Text.Length: > 0 } label && container is not null)
        {
            Rect bounds = label.BoundsIn(container);
            bool isBroken = container is TextButton && !label.Text.Contains('\n') && label.Size.Y > 1.5f * label.Style.LineHeight;
            if (isBroken || bounds.X < -1 || bounds.Right > container.Size.X + 1) _layoutFaults.Add($"{label.Text} ({container})");
        }
        Element[] textElements = [.. element.Children.Where(static child => child.IsVisible && HasText(child))];
        for (int i = 1; i < textElements.Length; i++)
        {
            Element previous = textElements[i - 1], next = textElements[i];
            if (Overlap(previous.Bounds, next.Bounds)) _layoutFaults.Add($"{TextOf(previous)} | {TextOf(next)}");
        }
        if (element is Widget or Image { Source: not null }) container = element;
        foreach (Element child in element.Children) Measure(child, container);
    }

    private static bool HasText(Element element) => element is Label { Text.Length: > 0 } or Row { Children.Count: > 0 };
    private static string? TextOf(Element element) => element is Label label ? label.Text : element.ToString();

    private static bool Overlap(Rect a, Rect b) =>
        MathF.Min(a.Right, b.Right) - MathF.Max(a.X, b.X) > 1 && MathF.Min(a.Bottom, b.Bottom) - MathF.Max(a.Y, b.Y) > 12;
}
