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
    // Overlap of neighbouring elements that isn't visible, in canvas units: a rounding error to the side, and the empty space above and
    // below the letters of a line.
    private const float Tolerance = 1, EmptyLineHeight = 12;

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
        CheckTexts(UISystem.Panels.Top!.Root);
        UISystem.Panels.PopTo(typeof(HUD));
        foreach (Type panel in ViewFactories.Panels.Keys) CheckPanel(() => UISystem.Panels.Push(panel));
        foreach (WorkShop workShop in _driver.Stage.Content.All<WorkShop>())
        {
            CheckPanel(() => UISystem.Panels.Push<WorkShopPanel>(workPanel => workPanel.Set(workShop)));
        }
        // The notice board shows eight quests at a time.
        foreach (QuestData[] quests in _driver.Stage.Content.All<QuestData>().Chunk(8))
        {
            JsonNode savedQuests = JsonSerializer.SerializeToNode(new { progress = quests.Select(static quest => new { quest.id }) })!;
            SystemLocator.QuestSystem.NewGame();
            SystemLocator.QuestSystem.Load(savedQuests);
            CheckPanel(() => UISystem.Panels.Push<QuestPanel>());
        }

        Assert.Empty(_layoutFaults);
    }

    private void CheckPanel(Action open)
    {
        open();
        _driver.Wait(seconds: 0.1f);
        CheckTexts(UISystem.Panels.Top!.Root);
        UISystem.Panels.Pop();
    }

    /// <summary>Adds a fault for each text below this element that doesn't fit.</summary>
    /// <param name="element">The element to check, with all its children.</param>
    /// <param name="container">The nearest widget or picture around the element, in which texts must stay.</param>
    private void CheckTexts(Element element, Element? container = null)
    {
        if (!element.IsVisible) return;

        if (element is Label { Text.Length: > 0 } label && container is not null && !Fits(label, container))
        {
            _layoutFaults.Add($"{label.Text} ({container})");
        }
        Element[] textElements = [.. element.Children.Where(static child => child.IsVisible && HasText(child))];
        foreach ((Element previous, Element next) in textElements.Zip(textElements.Skip(1)))
        {
            if (Overlap(previous.Bounds, next.Bounds)) _layoutFaults.Add($"{TextOf(previous)} | {TextOf(next)}");
        }
        if (element is Widget or Image { Source: not null }) container = element;
        foreach (Element child in element.Children) CheckTexts(child, container);
    }

    /// <summary>Whether the text is no wider than its container and, on a button, has no line break that isn't in the text.</summary>
    private static bool Fits(Label label, Element container)
    {
        Rect bounds = label.BoundsIn(container);
        bool isWrapped = !label.Text.Contains('\n') && label.Size.Y > 1.5f * label.Style.LineHeight; // higher than a single line
        return bounds.X >= -Tolerance && bounds.Right <= container.Size.X + Tolerance && !(container is TextButton && isWrapped);
    }

    private static bool HasText(Element element) => element is Label { Text.Length: > 0 } or Row { Children.Count: > 0 };
    private static string? TextOf(Element element) => element is Label label ? label.Text : element.ToString();

    private static bool Overlap(Rect first, Rect second) =>
        MathF.Min(first.Right, second.Right) - MathF.Max(first.X, second.X) > Tolerance
        && MathF.Min(first.Bottom, second.Bottom) - MathF.Max(first.Y, second.Y) > EmptyLineHeight;
}
