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

/// <summary>Applies a modifier, as quests do.</summary>
public sealed record ModifierNode(Modifier Modifier) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => Modifier.Apply();
}

/// <summary>Runs a step that dialogues have as well, such as a present, a new quest or a shop.</summary>
public sealed record TalkStep(DialogNode Step) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback scene)
    {
        if (Step is GiftItem or LearnRecipe) GLOBAL.SoundLibrary.phoneNotif.PlaySound();
        yield return Wait.For(Step.Do);
    }
}

/// <summary>Removes items from the player's bag.</summary>
public sealed record RemovePlayerItem(ItemData Item, int Count = 1) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => SystemLocator.InventorySystem.RemoveItem(Item, Count);
}

/// <summary>Dresses the player character in an outfit, even if the player doesn't own it.</summary>
public sealed record EquipOutfit(Outfit Target) : PromptNode
{
    protected override void Do(CutscenePlayback scene)
    {
        foreach (CostumeData costume in Target.costumes) GLOBAL.Player.EquipCostume(costume.type, costume);
    }
}

/// <summary>Gives the player a costume, and dresses the player character in it.</summary>
public sealed record PutOnCostume(CostumeData Target) : PromptNode
{
    protected override void Do(CutscenePlayback scene)
    {
        SystemLocator.CostumeSystem.AddCostume(Target);
        GLOBAL.Player.EquipCostume(Target.type, Target);
        GLOBAL.Player.DressAnew();
    }
}

/// <summary>Gives the player a house, and makes it the player character's home.</summary>
public sealed record GetHouse : PromptNode
{
    protected override void Do(CutscenePlayback scene) => OwnHouse.MoveIn();
}

/// <summary>Completes a quest of a romance, even if it was never started, and starts the next one.</summary>
public sealed record UpdateQuestRelation(QuestData Target) : PromptNode
{
    protected override void Do(CutscenePlayback scene)
    {
        Target.Complete();
        SystemLocator.QuestSystem.SetComplete(Target);
        (Target as ScriptedQuest)?.nextQuest?.Start();
    }
}

/// <summary>Sends a chat to the player's phone after the cutscene.</summary>
public sealed record RegisterChat(ChatGraph Target) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => Target.RegisterToPlay();
}

/// <summary>Plays another cutscene within this one, unless the player has seen it.</summary>
public sealed record PlayOtherCutscene(CutsceneGraph Target) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback scene) => SystemLocator.CutsceneSystem.ChainPlay(Target);
}

/// <summary>Ends the cutscene early, to repeat it after some days.</summary>
public sealed record ComeAgain(int Days) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => scene.Postpone(Days);
}
