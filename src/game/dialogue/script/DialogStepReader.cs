/*
 * Turns the words of a step into the DialogNode that carries it out. Read passes them to
 * s_sentences, where each example sentence is paired with a function that builds the node. That
 * function takes its values from Said by position, counted from 0 over the blanks of the example:
 * in "give 2 ITEM" the count is 0 and the item 1.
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

/// <summary>Sentences for the steps between the lines of a dialogue. Add new ones here.</summary>
internal static class TalkSteps
{
    /// <summary>Steps that cutscenes can contain, too.</summary>
    public static (string Example, Func<Said, DialogNode> Read)[] Effects { get; } =
    [
        ("give 2 ITEM", static said => new GiftItem { Count = said.Get<int>(0), Target = said.Get<ItemData>(1) }),
        ("give ITEM", static said => new GiftItem { Target = said.Get<ItemData>(0) }),
        ("costume COSTUME", static said => new GiftCostume { Target = said.Get<CostumeData>(0) }),
        ("start quest QUEST", static said => new StartQuest { Target = said.Get<QuestData>(0) }),
        ("open shop SHOP", static said => Open(said.Get<Shop>(0))),
        ("sell to PERSON", static said => new OpenShop { Person = said.Get<ActorData>(0) }),
        ("open work PLACE", static said => new OpenWork { Target = said.Get<WorkShop>(0) }),
        ("open panel PANEL", static said => new OpenPanelNode { Panel = said.Get<Type>(0) }),
        ("train ACTIVITY", static said => new OpenActivityPanel { ActivityType = said.Get<ActivityType>(0) }),
        ("PLACE has PICTURE at SPOT", static said => SpawnPrefab.At(said.Get<SceneData>(0), said[2], said.Get<Picture>(1))),
        ("recipe RECIPE", static said => new LearnRecipe { Target = said.Get<Recipe>(0) }),
    ];

    /// <summary>
    /// Has to stay below Effects: static initializers run from top to bottom, so the spread would
    /// otherwise meet null and the class would fail to load.
    /// </summary>
    private static readonly Sentences<DialogNode> s_sentences = new("step",
    [
        ("fact FACT = 1", static said => Write(said, IntOperation.Set)),
        ("fact FACT + 1", static said => Write(said, IntOperation.Add)),
        ("fact FACT - 1", static said => Write(said, IntOperation.Sub)),
        .. Effects,
        ("revive BACHELOR", static said => new GiveHope { Target = said.Get<BachelorData>(0) }),
        ("quietly", static _ => new MuteOnTalk()),
        ("talk FILE", static said => new NestNode { Inner = said.Get<DialogGraph>(0) }),
    ]);

    /// <exception cref="FormatException">The step doesn't exist, or names unknown content.</exception>
    public static DialogNode Read(string words, ContentNames names) => s_sentences.Read(words, names);

    /// <summary>
    /// The sentence names only the shop, so its owner becomes the Person. "sell to PERSON" leaves
    /// Target null instead, which makes OpenShop open the selling side.
    /// </summary>
    private static OpenShop Open(Shop shop) => new() { Target = shop, Person = shop.owner };

    /// <summary>
    /// The sign lies in the operation, not in the number: "fact FACT - 3" gives Sub with 3.
    /// </summary>
    private static DialogNode Write(Said said, IntOperation operation) =>
        new() { Modifiers = { new FactModifier(said.Get<FactValue>(0), operation, said.Get<int>(1)) } };
}
