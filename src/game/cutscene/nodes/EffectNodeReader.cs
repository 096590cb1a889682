/*
 * Turns the text of an effect into a cutscene step. Read passes the sentence and the content names
 * to one shared SentenceReader, whose table pairs an example sentence with a function that builds
 * the node from the arguments. The sentences of DialogStepReader and ModifierReader join the same
 * table, with their results wrapped as nodes by Convert. Reading only creates the node; the effect
 * itself happens when the cutscene plays it.
 */
using actor;
using chat;
using dialog;
using item;
using outfit;
using quest;
using rules;

namespace cutscene;

/// <summary>
/// Sentences for lasting effects, which scripts write behind a &gt;. All effects of dialogues work here, too.
/// Numbers and words in capitals stand for arguments.
/// </summary>
internal static class EffectNodeReader
{
    /// <summary>
    /// Arguments are numbered by their place in the example, not by the constructor's order: in
    /// "take 2 ITEM" the number is argument 0 and the item argument 1, so they are passed on
    /// swapped. "take ITEM" has the item as argument 0 and leaves Count at its default of 1.
    /// </summary>
    private static readonly SentenceReader<CutsceneNode> s_sentences = new("effect",
    [
        ("take 2 ITEM", static args => new RemovePlayerItem(args.Get<ItemData>(1), args.Get<int>(0))),
        ("take ITEM", static args => new RemovePlayerItem(args.Get<ItemData>(0))),
        ("put on COSTUME", static args => new PutOnCostume(args.Get<CostumeData>(0))),
        ("wear OUTFIT", static args => new EquipOutfit(args.Get<Outfit>(0))),
        ("choose wedding dress", static _ => new ChooseWeddingDress()),
        ("choose BACHELOR", static args => new DecideLastTry(args.Get<BachelorData>(0), IsChosen: true)),
        ("refuse BACHELOR", static args => new DecideLastTry(args.Get<BachelorData>(0), IsChosen: false)),
        ("marry BACHELOR", static args => new AfterWedding(args.Get<BachelorData>(0))),
        ("reject BACHELOR", static args => new RejectBachelor(args.Get<BachelorData>(0))),
        ("revive BACHELOR", static args => new ReviveFromRejected(args.Get<BachelorData>(0))),
        ("failed wish ANTAGONIST", static args => new ShowPopUpFailAntagonistQuest(args.Get<AntagonistData>(0))),
        ("home Rumah Player", static _ => new GetHouse()),
        ("close quest QUEST", static args => new UpdateQuestRelation(args.Get<QuestData>(0))),
        ("chat CHAT", static args => new RegisterChat(args.Get<ChatGraph>(0))),
        ("again in 7 days", static args => new PostponeCutscene(args.Get<int>(0))),
        ("play SCENE", static args => new PlayOtherCutscene(args.Get<CutsceneGraph>(0))),

        .. DialogStepReader.Effects.Select(static sentence =>
            (sentence.Example, Convert(sentence.Read, static step => new DialogStepNode(step)))),
        .. ModifierReader.Sentences.Select(static sentence =>
            (sentence.Example, Convert(sentence.Read, static effect => new ModifierNode(effect)))),
    ]);

    /// <exception cref="FormatException">The effect doesn't exist, or names unknown content.</exception>
    public static CutsceneNode Read(string sentence, ContentNames names) => s_sentences.Read(sentence, names);

    /// <summary>
    /// Calls neither function yet: each time the returned function runs, it reads a new T and wraps
    /// it, so an exception from read reaches the caller unchanged.
    /// </summary>
    private static Func<SentenceArguments, CutsceneNode> Convert<T>(Func<SentenceArguments, T> read, Func<T, CutsceneNode> create) =>
        args => create(read(args));
}
