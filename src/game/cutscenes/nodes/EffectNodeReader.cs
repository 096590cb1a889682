/*
 * Reads one written effect and returns the cutscene node that will bring it about. A single table
 * holds the sentences that belong to scenes alone, followed by those borrowed from talks and from
 * modifiers, whose results are wrapped so that a scene can play them. Read is the way in, and
 * reading changes nothing in the game: that happens when the node is played.
 */
using actor;
using chat;
using dialog;
using item;
using outfit;
using quest;
using rules;

namespace cutscene;

/// <summary>Sentences for lasting effects, which scripts write behind a &gt;. All effects of dialogues work here, too.</summary>
internal static class EffectWords
{
    /// <summary>
    /// Built once, when the class is first used, with the borrowed lists copied in at that moment.
    /// In "take 2 ITEM" the number is part 0 and the item part 1, while "take ITEM" has the item as
    /// part 0 and leaves the count at its default of 1.
    /// </summary>
    private static readonly Sentences<CutsceneNode> s_sentences = new("effect",
    [
        ("take 2 ITEM", static said => new RemovePlayerItem(said.Get<ItemData>(1), said.Get<int>(0))),
        ("take ITEM", static said => new RemovePlayerItem(said.Get<ItemData>(0))),
        ("put on COSTUME", static said => new PutOnCostume(said.Get<CostumeData>(0))),
        ("wear OUTFIT", static said => new EquipOutfit(said.Get<Outfit>(0))),
        ("choose wedding dress", static _ => new ChooseWeddingDress()),
        ("choose BACHELOR", static said => new DecideLastTry(said.Get<BachelorData>(0), IsChosen: true)),
        ("refuse BACHELOR", static said => new DecideLastTry(said.Get<BachelorData>(0), IsChosen: false)),
        ("marry BACHELOR", static said => new AfterWedding(said.Get<BachelorData>(0))),
        ("reject BACHELOR", static said => new RejectBachelor(said.Get<BachelorData>(0))),
        ("revive BACHELOR", static said => new ReviveFromRejected(said.Get<BachelorData>(0))),
        ("failed wish ANTAGONIST", static said => new ShowPopUpFailAntagonistQuest(said.Get<AntagonistData>(0))),
        ("home Rumah Player", static _ => new GetHouse()),
        ("close quest QUEST", static said => new UpdateQuestRelation(said.Get<QuestData>(0))),
        ("chat CHAT", static said => new RegisterChat(said.Get<ChatGraph>(0))),
        ("again in 7 days", static said => new ComeAgain(said.Get<int>(0))),
        ("play SCENE", static said => new PlayOtherCutscene(said.Get<CutsceneGraph>(0))),

        .. TalkSteps.Effects.Select(static words => (words.Example, After(words.Read, static step => new TalkStep(step)))),
        .. ModifierWords.Sentences.Select(static words => (words.Example, After(words.Read, static effect => new ModifierNode(effect)))),
    ]);

    /// <exception cref="FormatException">The effect doesn't exist, or names unknown content.</exception>
    public static CutsceneNode Read(string words, ContentNames names) => s_sentences.Read(words, names);

    /// <summary>
    /// Joins two steps into one function: read makes a talk step or modifier from the parts, and
    /// make wraps it as a node. Neither runs until the returned function is called, and an
    /// exception from read passes straight through.
    /// </summary>
    private static Func<Said, CutsceneNode> After<T>(Func<Said, T> read, Func<T, CutsceneNode> make) => said => make(read(said));
}
