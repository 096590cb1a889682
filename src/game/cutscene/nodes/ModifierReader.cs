/*
 * Turns a short sentence, such as "+30 coins", into the Modifier that carries out its effect. A
 * table pairs an example of each sentence with a function that builds the modifier from the
 * arguments. The reader is built once from this table, and Parse hands it the text together with
 * the content names.
 */
using actor;
using item;
using player;
using relation;
using rules;
using tovarine.util;

namespace cutscene;

/// <summary>Sentences for all modifiers. Add new ones here. Numbers and words in capitals stand for arguments.</summary>
public static class ModifierReader
{
    /// <summary>
    /// Arguments are numbered from 0 in the order of the example, without the fixed words: in "3
    /// ITEM", 3 is argument 0 and the item is argument 1. If an example is reworded so that the
    /// order changes, the indices in its function must change too. "Every villager" leaves out
    /// bachelors and antagonists.
    /// </summary>
    public static (string Example, Func<SentenceArguments, Modifier> Read)[] Sentences { get; } =
    [
        ("fact FACT = 1", static args => ChangeFact(args, IntOperation.Set)),
        ("fact FACT + 1", static args => ChangeFact(args, IntOperation.Add)),
        ("fact FACT - 1", static args => ChangeFact(args, IntOperation.Sub)),
        ("fact FACT * 2", static args => ChangeFact(args, IntOperation.Mul)),
        ("fact FACT / 2", static args => ChangeFact(args, IntOperation.Div)),

        ("+10 points every villager", static args =>
            ChangeRelations(args, args.GetEvery<NPCData>().Where(static person => person is not (BachelorData or AntagonistData)))),
        ("+10 points every bachelor", static args => ChangeRelations(args, args.GetEvery<BachelorData>())),
        ("+10 points PERSON", static args => new ActorRelationModifier([args.Villager(1)], args.Get<int>(0))),
        ("PERSON leaves", static args => new BanModifier(args.Villager(0))),

        ("+30 coins", static args => new CurrencyModifier(args.Get<int>(0))),
        ("pay up to 30 coins", static args => new Contribution(args.Get<int>(0))),
        ("recipe RECIPE", static args => new RecipeModifier(args.Get<Recipe>(0))),
        ("+20 beauty", static args => new StatModifier(StatType.Beauty, args.Get<MinMaxInt>(0))),
        ("+20 fitness", static args => new StatModifier(StatType.Fitness, args.Get<MinMaxInt>(0))),
        ("+20 communication", static args => new StatModifier(StatType.Communication, args.Get<MinMaxInt>(0))),
        ("+20 intelligence", static args => new StatModifier(StatType.Intelligence, args.Get<MinMaxInt>(0))),
        ("+20 fishing", static args => new SkillModifier(SkillType.Fishing, args.Get<MinMaxInt>(0))),
        ("+20 gardening", static args => new SkillModifier(SkillType.Gardening, args.Get<MinMaxInt>(0))),
        ("+20 cooking", static args => new SkillModifier(SkillType.Cooking, args.Get<MinMaxInt>(0))),
        ("+20 crafting", static args => new SkillModifier(SkillType.Crafting, args.Get<MinMaxInt>(0))),
        ("3 of LIST", static args =>
            new ItemModifier(new ItemSearcher(collection: args.Get<ItemDataCollection>(1)), args.Get<MinMaxInt>(0))),
        ("3 ITEM", static args => new ItemModifier(new ItemSearcher(args.Get<ItemData>(1)), args.Get<MinMaxInt>(0))),
    ];

    /// <summary>
    /// Must stay below Sentences: static initializers run in textual order, so further up it would
    /// receive null.
    /// </summary>
    private static readonly SentenceReader<Modifier> s_sentences = new("effect", Sentences);

    public static Modifier Parse(string text, ContentNames names) => s_sentences.Read(text, names);

    /// <summary>
    /// The operator is a fixed word, not an argument, so each sentence passes its own operation:
    /// "fact FACT * 2" gives Mul with argument 1 = 2.
    /// </summary>
    private static FactModifier ChangeFact(SentenceArguments args, IntOperation operation) =>
        new(args.Get<FactValue>(0), operation, args.Get<int>(1));

    /// <summary>
    /// Builds one searcher per person, all sharing a single modifier and the same points from
    /// argument 0.
    /// </summary>
    private static ActorRelationModifier ChangeRelations(SentenceArguments args, IEnumerable<NPCData> people) =>
        new([.. people.Select(static person => new ActorSearcher(ActorSearcherType.OneActor, person))], args.Get<int>(0));
}
