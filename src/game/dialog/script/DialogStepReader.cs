/*
 * Turns the sentence of a step into a new dialogue node. Each table entry pairs an example
 * sentence with a function that builds the node from the arguments, numbered from 0 in the order
 * of the example: in "give 2 ITEM", 2 is argument 0 and ITEM argument 1. DialogReader passes Read
 * to the compiler, which calls it with the text after ">", then gives the node its id and line,
 * adds it to the graph and links it to what follows.
 */
using actor;
using economy;
using environment;
using item;
using minigame;
using outfit;
using player;
using quest;
using rules;
using tovarine.util;

namespace dialog;

/// <summary>
/// Sentences for the steps between the lines of a dialogue. Add new ones here.
/// Numbers and words in capitals stand for arguments.
/// </summary>
internal static class DialogStepReader
{
    /// <summary>Steps that cutscenes can contain, too.</summary>
    public static (string Example, Func<SentenceArguments, DialogNode> Read)[] Effects { get; } =
    [
        ("give 2 ITEM", static args => new GiftItem { Count = args.Get<int>(0), Target = args.Get<ItemData>(1) }),
        ("give ITEM", static args => new GiftItem { Target = args.Get<ItemData>(0) }),
        ("costume COSTUME", static args => new GiftCostume { Target = args.Get<CostumeData>(0) }),
        ("start quest QUEST", static args => new StartQuest { Target = args.Get<QuestData>(0) }),
        ("open shop SHOP", static args => Open(args.Get<Shop>(0))),
        ("sell to PERSON", static args => new OpenShop { Person = args.Get<ActorData>(0) }),
        ("open work PLACE", static args => new OpenWork { Target = args.Get<WorkShop>(0) }),
        ("open panel PANEL", static args => new OpenPanelNode { Panel = args.Get<Type>(0) }),
        ("train ACTIVITY", static args => new OpenActivityPanel { ActivityType = args.Get<ActivityType>(0) }),
        ("PLACE has PICTURE at SPOT", static args => SpawnPrefab.At(args.Get<SceneData>(0), args[2], args.Get<Picture>(1))),
        ("recipe RECIPE", static args => new LearnRecipe { Target = args.Get<Recipe>(0) }),
    ];

    /// <summary>
    /// Must stay below Effects: static initializers run from top to bottom, so the spread would
    /// otherwise find null and the class would fail to load. Steps listed here directly are missing
    /// from Effects.
    /// </summary>
    private static readonly SentenceReader<DialogNode> s_sentences = new("step",
    [
        ("fact FACT = 1", static args => ChangeFact(args, IntOperation.Set)),
        ("fact FACT + 1", static args => ChangeFact(args, IntOperation.Add)),
        ("fact FACT - 1", static args => ChangeFact(args, IntOperation.Sub)),
        .. Effects,
        ("revive BACHELOR", static args => new ReviveBachelor { Target = args.Get<BachelorData>(0) }),
        ("quietly", static _ => new MuteOnTalk()),
        ("talk FILE", static args => new NestNode { Inner = args.Get<DialogGraph>(0) }),
    ]);

    /// <exception cref="FormatException">The step doesn't exist, or names unknown content.</exception>
    public static DialogNode Read(string sentence, ContentNames names) => s_sentences.Read(sentence, names);

    /// <summary>
    /// Takes the person from the shop's owner, whereas "sell to PERSON" names the person and sets
    /// no shop.
    /// </summary>
    private static OpenShop Open(Shop shop) => new() { Target = shop, Person = shop.owner };

    /// <summary>
    /// The operator comes from the matched sentence, the number from argument 1: "fact FACT - 3"
    /// gives Sub with 3, not Add with -3.
    /// </summary>
    private static DialogNode ChangeFact(SentenceArguments args, IntOperation operation) =>
        new() { Modifiers = { new FactModifier(args.Get<FactValue>(0), operation, args.Get<int>(1)) } };
}
