/*
 * Turns a line of text into one Modifier. Parse hands the text to a shared reader built from the
 * table of example sentences, and the matching row's function builds the modifier from the values
 * in the line. Change and Please hold what several rows have in common.
 */
using actor;
using item;
using player;
using relation;
using rules;
using tovarine.util;

namespace cutscene;

/// <summary>Sentences for all modifiers. Add new ones here.</summary>
public static class ModifierWords
{
    /// <summary>
    /// Values are counted from zero in the order they stand in the example: in "+10 points PERSON"
    /// the number is 0 and the person 1, in "PERSON leaves" the person is 0. Whoever rewords an
    /// example must renumber its reads. "Every villager" leaves out bachelors and antagonists.
    /// </summary>
    public static (string Example, Func<Said, Modifier> Read)[] Sentences { get; } =
    [
        ("fact FACT = 1", static said => Change(said, IntOperation.Set)),
        ("fact FACT + 1", static said => Change(said, IntOperation.Add)),
        ("fact FACT - 1", static said => Change(said, IntOperation.Sub)),
        ("fact FACT * 2", static said => Change(said, IntOperation.Mul)),
        ("fact FACT / 2", static said => Change(said, IntOperation.Div)),

        ("+10 points every villager", static said =>
            Please(said, said.GetEvery<NPCData>().Where(static person => person is not (BachelorData or AntagonistData)))),
        ("+10 points every bachelor", static said => Please(said, said.GetEvery<BachelorData>())),
        ("+10 points PERSON", static said => new ActorRelationModifier([said.Villager(1)], said.Get<int>(0))),
        ("PERSON leaves", static said => new BanModifier(said.Villager(0))),

        ("+30 coins", static said => new CurrencyModifier(said.Get<int>(0))),
        ("pay up to 30 coins", static said => new Contribution(said.Get<int>(0))),
        ("recipe RECIPE", static said => new RecipeModifier(said.Get<Recipe>(0))),
        ("+20 beauty", static said => new StatModifier(StatType.Beauty, said.Get<MinMaxInt>(0))),
        ("+20 fitness", static said => new StatModifier(StatType.Fitness, said.Get<MinMaxInt>(0))),
        ("+20 communication", static said => new StatModifier(StatType.Communication, said.Get<MinMaxInt>(0))),
        ("+20 intelligence", static said => new StatModifier(StatType.Intelligence, said.Get<MinMaxInt>(0))),
        ("+20 fishing", static said => new SkillModifier(SkillType.Fishing, said.Get<MinMaxInt>(0))),
        ("+20 gardening", static said => new SkillModifier(SkillType.Gardening, said.Get<MinMaxInt>(0))),
        ("+20 cooking", static said => new SkillModifier(SkillType.Cooking, said.Get<MinMaxInt>(0))),
        ("+20 crafting", static said => new SkillModifier(SkillType.Crafting, said.Get<MinMaxInt>(0))),
        ("3 of LIST", static said =>
            new ItemModifier(new ItemSearcher(collection: said.Get<ItemDataCollection>(1)), said.Get<MinMaxInt>(0))),
        ("3 ITEM", static said => new ItemModifier(new ItemSearcher(said.Get<ItemData>(1)), said.Get<MinMaxInt>(0))),
    ];

    /// <summary>
    /// Must stay below Sentences: static initializers run from top to bottom, so above it this
    /// would receive null.
    /// </summary>
    private static readonly Sentences<Modifier> s_sentences = new("effect", Sentences);

    public static Modifier Parse(string text, ContentNames names) => s_sentences.Read(text, names);

    /// <summary>
    /// The sign is in the operation, not in the number: "fact FACT - 1" gives Sub with 1.
    /// </summary>
    private static FactModifier Change(Said said, IntOperation operation) => new(said.Get<FactValue>(0), operation, said.Get<int>(1));

    /// <summary>
    /// Makes one modifier with a searcher for each person, all sharing the amount: three bachelors
    /// and "+10" give three searchers and a single 10.
    /// </summary>
    private static ActorRelationModifier Please(Said said, IEnumerable<NPCData> people) =>
        new([.. people.Select(static person => new ActorSearcher(ActorSearcherType.OneActor, person))], said.Get<int>(0));
}
