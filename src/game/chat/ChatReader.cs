using actor;
using dialog;
using quest;

namespace chat;

/// <summary>Parses the chats of a villager in <c>content/chats</c>. The README there describes the format.</summary>
public static class ChatReader
{
    private const string OfQuest = "quest ", Other = "chat ", Refuse = "refuse", Excuse = "not this Sunday";

    private static readonly string[] s_reasons = [" start", " fail", " last day"];

    public static void Read(ChatScript chats, ContentScript script)
    {
        ActorData? person = null;
        script.Attempt(1, () => person = script.Names.Get<ActorData>(chats.Name));
        if (person is null) return;

        foreach (IGrouping<string, DialogPart> parts in DialogReader.ReadParts(script).GroupBy(static part => part.Name))
        {
            (ChatGraph Chat, QuestData? Quest)? begun = null;
            script.Attempt(parts.First().Line, () => begun = Begin(parts.Key, person, script.Names));
            if (begun is not var (chat, quest)) continue;

            DialogCompiler writer = DialogReader.Read(chat, person.name, parts, (words, names) => ReadStep(words, quest, names), script);
            Check(chat, parts, script);
            foreach (ChoiceNode question in chat.Nodes.OfType<ChoiceNode>().ToArray()) MarkAnswers(question, writer);
            chats.Chats.Add(chat);
        }
    }

    /// <summary>Creates an empty chat, and finds the quest that it belongs to, or null.</summary>
    private static (ChatGraph Chat, QuestData? Quest) Begin(string heading, ActorData person, ContentNames names)
    {
        string? reason = Array.Find(s_reasons, reason => heading.EndsWith(reason, StringComparison.Ordinal));
        if (heading.StartsWith(OfQuest, StringComparison.Ordinal) && reason is not null)
        {
            return (new ChatGraph(heading, person), names.Get<QuestData>(heading[OfQuest.Length..^reason.Length]));
        }
        return heading.StartsWith(Other, StringComparison.Ordinal)
            ? (new ChatGraph(heading[Other.Length..], person), null)
            : throw new FormatException("must be quest NAME start, quest NAME fail, quest NAME last day or chat NAME");
    }

    private static DialogNode ReadStep(string words, QuestData? quest, ContentNames names)
    {
        if (words == Refuse) return new MarkNode { Mark = DialogMark.QUEST_FAIL };
        if (words == Excuse && quest is AppointmentQuest date) return new ExcuseNode { Date = date };

        DialogNode step = DialogStepReader.Read(words, names);
        return step is StartQuest { Target: var target } && target == quest ? new MarkNode { Mark = DialogMark.QUEST_START } : step;
    }

    /// <summary>
    /// Adds a <see cref="MarkNode"/> after each answer, so that a saved game remembers the answer. If one answer refuses the
    /// request, all others accept it.
    /// </summary>
    private static void MarkAnswers(ChoiceNode question, DialogCompiler writer)
    {
        DialogMark usual = question.Choices.Exists(IsRefusal) ? DialogMark.QUEST_START : DialogMark.NONE;
        foreach (ChoiceEntry answer in question.Choices.Where(static answer => !IsRefusal(answer)))
        {
            MarkNode given = writer.Add(new MarkNode { Mark = usual }, question.Line, $"{question.Id}", answer.Texts.Indonesia);
            given.Outputs.AddRange(answer.Outputs);
            answer.Outputs.Clear();
            answer.Outputs.Add(given);
        }
    }

    /// <summary>Reports everything that has no meaning in a chat.</summary>
    private static void Check(ChatGraph chat, IEnumerable<DialogPart> parts, ContentScript script)
    {
        foreach (DialogPart part in parts.Where(static part => part.IsInTurn || part.PlayType != DialogPlayType.Normal))
        {
            script.AddFault(part.Line, "starts when it is sent: \"once\", \"until\" and \"in turn\" only work in talks");
        }
        foreach (DialogNode step in chat.Nodes)
        {
            if (step is AnonymousEntryNode) script.AddFault(step.Line, $"is neither from {chat.Person} nor from Player");
            if (step is NestNode or MuteOnTalk) script.AddFault(step.Line, "has no effect in a chat");
            if (step is not ChoiceNode question) continue;

            if (question.Seconds > 0) script.AddFault(step.Line, "has a time limit for the answer, but chats have none");
            if (question.Choices.Exists(static answer => answer.Price != default)) script.AddFault(step.Line, "has an answer with a price");
        }
    }

    internal static bool IsRefusal(ChoiceEntry answer) => answer.Outputs is [MarkNode { Mark: DialogMark.QUEST_FAIL }];
}
