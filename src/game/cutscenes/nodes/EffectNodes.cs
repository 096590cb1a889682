using System.Collections;
using actor;
using audio;
using chat;
using core;
using dialog;
using environment;
using item;
using outfit;
using quest;
using rules;

namespace cutscene;

/// <summary>Something changes, as after a quest.</summary>
public sealed record ModifierNode(Modifier Modifier) : PromptNode
{
    protected override void Do(Performance scene) => Modifier.Apply();
}

/// <summary>What can also happen in a talk: a quest begins, she gets clothes and looks at them, a shop opens.</summary>
public sealed record TalkStep(DialogNode Step) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        if (Step is GiftItem or LearnRecipe) GLOBAL.SoundLibrary.phoneNotif.PlaySound();
        yield return Wait.For(Step.Do);
    }
}

/// <summary>It is gone from her bag.</summary>
public sealed record RemovePlayerItem(ItemData Item, int Count = 1) : PromptNode
{
    protected override void Do(Performance scene) => SystemLocator.InventorySystem.RemoveItem(Item, Count);
}

/// <summary>She puts it on, whether it is hers or not.</summary>
public sealed record EquipOutfit(Outfit Target) : PromptNode
{
    protected override void Do(Performance scene)
    {
        foreach (CostumeData costume in Target.costumes) GLOBAL.Player.EquipCostume(costume.type, costume);
    }
}

/// <summary>Somebody puts it round her shoulders. It is hers from then on.</summary>
public sealed record PutOnCostume(CostumeData Target) : PromptNode
{
    protected override void Do(Performance scene)
    {
        SystemLocator.CostumeSystem.AddCostume(Target);
        GLOBAL.Player.EquipCostume(Target.type, Target);
        GLOBAL.Player.DressAnew();
    }
}

/// <summary>She has a house of her own, and wakes there from now on.</summary>
public sealed record GetHouse : PromptNode
{
    protected override void Do(Performance scene) => OwnHouse.MoveIn();
}

/// <summary>A step of her romance lies behind her, whether or not she was asked to take it. The next one begins.</summary>
public sealed record UpdateQuestRelation(QuestData Target) : PromptNode
{
    protected override void Do(Performance scene)
    {
        Target.Complete();
        SystemLocator.QuestSystem.SetComplete(Target);
        (Target as ScriptedQuest)?.nextQuest?.Start();
    }
}

/// <summary>Somebody writes this to her phone. She gets it when the scene is over.</summary>
public sealed record RegisterChat(ChatGraph Target) : PromptNode
{
    protected override void Do(Performance scene) => Target.RegisterToPlay();
}

/// <summary>Another scene plays within this one, unless she has seen it.</summary>
public sealed record PlayOtherCutscene(CutsceneGraph Target) : CutsceneNode
{
    public override IEnumerator Play(Performance scene) => SystemLocator.CutsceneSystem.ChainPlay(Target);
}

/// <summary>The scene ends here. She has not seen its end, and it comes again in some days.</summary>
public sealed record ComeAgain(int Days) : PromptNode
{
    protected override void Do(Performance scene) => scene.Postpone(Days);
}
