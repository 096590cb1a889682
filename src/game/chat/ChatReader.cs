/*
 * Turns the parts of a villager's script into chat graphs and adds them to his ChatScript. Read
 * groups the parts by heading, gets an empty graph and perhaps a quest from ReadHeading, and lets
 * the dialog compiler fill the graph, with ReadStep translating each step. Only then are
 * unsupported steps reported and mark nodes put behind the answers, since both work on the
 * compiled nodes.
 */
using actor;
using dialog;
using quest;

namespace chat;

/// <summary>Parses the chats of a villager in <c>content/chats</c>. The README there describes the format.</summary>
public static class ChatReader
{
    private const string ChatPrefix = "chat ", RefuseStep = "refuse", ExcuseStep = "not this Sunday";

    public static void Read(ChatScript chats, ContentScript script)
    {
        ActorData? actorData = null;
        script.Attempt(1, () => actorData = script.Names.Get<ActorData>(chats.Name));
        if (actorData is null) return;

        // Parts that share a heading become one chat, even if other parts stand between them.
        foreach (IGrouping<string, DialogPart> parts in DialogReader.ReadParts(script).GroupBy(static part => part.Name))
        {
            ChatGraph? chat = null;
            QuestData? quest = null;
            // The tuple is assigned only if ReadHeading returns, so after an exception chat is
            // still null and the group is skipped.
            script.Attempt(parts.First().Line, () => (chat, quest) = ReadHeading(parts.Key, actorData, script.Names));
            if (chat is null) continue;

            DialogCompiler compiler = DialogReader.Read(chat, actorData.name, parts, (text, names) => ReadStep(text, quest, names), script);
            ReportUnsupportedSteps(chat, parts, script);
            // AddMarkNodes adds nodes through the compiler, so the loop runs over a copy of the
            // questions.
            foreach (ChoiceNode question in chat.Nodes.OfType<ChoiceNode>().ToArray()) AddMarkNodes(question, compiler);
            chats.Chats.Add(chat);
        }
    }

    /// <summary>
    /// True only if the refusal is the sole output of the answer.
    /// </summary>
    internal static bool IsRefusal(ChoiceEntry answer) => answer.Outputs is [MarkNode { Mark: DialogMark.QUEST_FAIL }];

    /// <summary>Creates an empty chat, and finds the quest that it belongs to, or null.</summary>
    private static (ChatGraph Chat, QuestData? Quest) ReadHeading(string heading, ActorData actorData, ContentNames names)
    {
        if (QuestChatHeading.FindQuestName(heading) is { } questName)
        {
            // The graph keeps the whole heading as its name, because ChatSystem.Find looks it up
            // by the text that QuestChatHeading.Of builds.
            return (new ChatGraph(heading, actorData), names.Get<QuestData>(questName));
        }
        if (heading.StartsWith(ChatPrefix, StringComparison.Ordinal))
        {
            // Here the prefix is cut off: "chat hello" gives a graph named "hello".
            return (new ChatGraph(heading[ChatPrefix.Length..], actorData), null);
        }
        throw new FormatException("must be quest NAME start, quest NAME fail, quest NAME last day or chat NAME");
    }

    private static DialogNode ReadStep(string text, QuestData? quest, ContentNames names)
    {
        if (text == RefuseStep) return new MarkNode { Mark = DialogMark.QUEST_FAIL };
        // In a chat without an appointment quest, this text goes on to DialogStepReader like any
        // other step.
        if (text == ExcuseStep && quest is AppointmentQuest appointment) return new ExcuseNode { Date = appointment };

        DialogNode node = DialogStepReader.Read(text, names);
        // Starting the chat's own quest becomes a mark, which reaches the onMark callback given to
        // ChatSystem.RegisterChat. A step that starts another quest stays as it is.
        return node is StartQuest { Target: var target } && target == quest ? new MarkNode { Mark = DialogMark.QUEST_START } : node;
    }

    /// <summary>
    /// Adds a <see cref="MarkNode"/> after each answer that has none, that is, all except a refusal. If there is a refusal, the others
    /// accept the request. Otherwise the node marks nothing, but a saved game remembers the answer by it.
    /// </summary>
    private static void AddMarkNodes(ChoiceNode question, DialogCompiler compiler)
    {
        // With the answers "Yes" and "No", where "No" refuses, "Yes" gets QUEST_START. If neither
        // refuses, both get NONE.
        DialogMark defaultMark = question.Choices.Exists(IsRefusal) ? DialogMark.QUEST_START : DialogMark.NONE;
        foreach (ChoiceEntry answer in question.Choices.Where(static answer => !IsRefusal(answer)))
        {
            MarkNode markNode = compiler.Add(new MarkNode { Mark = defaultMark }, question.Line, $"{question.Id}", answer.Texts.Indonesia);
            // The outputs must be copied before they are cleared, or whatever follows the answer
            // would be lost. The mark then stands between the two.
            markNode.Outputs.AddRange(answer.Outputs);
            answer.Outputs.Clear();
            answer.Outputs.Add(markNode);
        }
    }

    /// <summary>Reports everything that has no meaning in a chat.</summary>
    private static void ReportUnsupportedSteps(ChatGraph chat, IEnumerable<DialogPart> parts, ContentScript script)
    {
        foreach (DialogPart part in parts.Where(static part => part.IsInTurn || part.PlayType != DialogPlayType.Normal))
        {
            script.AddFault(part.Line, "starts when it is sent: \"once\", \"until\" and \"in turn\" only work in talks");
        }
        // These faults don't stop Read from adding the chat. One question can get several.
        foreach (DialogNode node in chat.Nodes)
        {
            if (node is AnonymousEntryNode) script.AddFault(node.Line, $"is neither from {chat.SenderData} nor from Player");
            if (node is NestNode or MuteOnTalk) script.AddFault(node.Line, "has no effect in a chat");
            if (node is not ChoiceNode question) continue;

            if (question.Seconds > 0) script.AddFault(node.Line, "has a time limit for the answer, but chats have none");
            if (question.Choices.Exists(static answer => answer.Price != default)) script.AddFault(node.Line, "has an answer with a price");
        }
    }
}
