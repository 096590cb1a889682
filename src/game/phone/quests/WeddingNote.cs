/*
 * Fills a fixed layout with the couple's portraits, a title and the place. QuestSlot calls Set
 * whenever its content holds a wedding, and otherwise hides the note.
 */
using actor;
using core;
using quest;
using userInterface;

namespace phone;

/// <summary>Announces the player character's wedding on the notice board: the groom, the day and the place.</summary>
internal sealed class WeddingNote : Image
{
    private const float HeadSize = 100;

    /// <summary>
    /// Spans X 92 to 192 and the bride starts at 164, so the portraits overlap by 28 units.
    /// </summary>
    private readonly Image _groom = new() { X = 92, Y = 62, Width = HeadSize, Height = HeadSize };
    private readonly Image _bride = new() { X = 164, Y = 62, Width = HeadSize, Height = HeadSize };
    private readonly Label _title;
    private readonly Label _placeLabel;

    public WeddingNote(UITheme theme) : base(theme.Picture("note-wedding"))
    {
        _placeLabel = new Label("", theme.Style("small") with { Color = theme.Color("note") }) { X = 292, Y = 122, Wraps = false };
        _title = new Label("", theme.Style("name") with { Size = 40 }) { X = 292, Y = 70, Wraps = false };
        Children = [_groom, _bride, _title, _placeLabel];
    }

    public void Set(ScriptedQuest wedding)
    {
        _groom.Source = wedding.holderData?.RenderData.icon;
        _bride.Source = GLOBAL.PlayerData.RenderData.icon;
        // Chosen at each Set, so the title changes only when the note is set again.
        _title.Text = WeddingQuest.IsAWeekAway ? QuestTexts.WeddingNextSunday : QuestTexts.Wedding;
        // Without a target scene, the place in the sentence is empty.
        _placeLabel.Text = QuestTexts.WeddingPlace.GetText(wedding.targetScene?.Name ?? "");
    }
}
