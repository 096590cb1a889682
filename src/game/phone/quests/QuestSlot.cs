using quest;
using userInterface;

namespace phone;

/// <summary>A place on the notice board: the paper of one quest. Before a wedding the first one is as wide as two.</summary>
internal sealed class QuestSlot : Element
{
    public const float Wide = 832, High = 192;

    private readonly QuestPaper _paper;
    private readonly WeddingNote _wedding;

    /// <param name="kit">What it is built from.</param>
    /// <param name="claim">She fetches her reward.</param>
    /// <param name="toggleMap">She wants to be led there, or not any more.</param>
    public QuestSlot(Kit kit, Action<IQuestInstance> claim, Action<QuestInstance> toggleMap)
    {
        _paper = new QuestPaper(kit, claim, toggleMap) { Width = Wide, Height = High };
        _wedding = new WeddingNote(kit);
        Children = [_paper, _wedding];
    }

    public void Set(Content content)
    {
        _paper.IsVisible = content.Quest is not null;
        _wedding.IsVisible = content.Wedding is not null;
        if (content.Quest is { } quest) _paper.Set(quest);
        if (content.Wedding is { } wedding) _wedding.Set(wedding);
    }

    /// <summary>What hangs there: a quest, a wedding, or nothing beside it.</summary>
    public readonly record struct Content(IQuestInstance? Quest = null, ScriptedQuest? Wedding = null);
}
