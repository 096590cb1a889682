using quest;
using userInterface;

namespace phone;

/// <summary>A slot on the notice board, with the note of a quest. A wedding note is as wide as two slots.</summary>
internal sealed class QuestSlot : Element
{
    public const float FixedWidth = 832, FixedHeight = 192;

    private readonly QuestNoteView _questNote;
    private readonly WeddingNote _wedding;

    public QuestSlot(UITheme theme, Action<IQuestInstance> claim, Action<QuestInstance> toggleGuide)
    {
        _questNote = new QuestNoteView(theme, claim, toggleGuide) { Width = FixedWidth, Height = FixedHeight };
        _wedding = new WeddingNote(theme);
        Children = [_questNote, _wedding];
    }

    public void Set(Content content)
    {
        _questNote.IsVisible = content.Quest is not null;
        _wedding.IsVisible = content.Wedding is not null;
        if (content.Quest is { } quest) _questNote.Set(quest);
        if (content.Wedding is { } wedding) _wedding.Set(wedding);
    }

    /// <summary>The contents of a slot: a quest, a wedding, or nothing if the wedding beside it covers the slot.</summary>
    public readonly record struct Content(IQuestInstance? Quest = null, ScriptedQuest? Wedding = null);
}
