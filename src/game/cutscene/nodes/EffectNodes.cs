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
public sealed record ModifierNode(Modifier Modifier) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => Modifier.Apply();
}

/// <summary>Runs a step that dialogues have as well, such as a present, a new quest or a shop.</summary>
public sealed record DialogStepNode(DialogNode Step) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback)
    {
        if (Step is GiftItem or LearnRecipe) GLOBAL.SoundLibrary.phoneNotif.PlaySound();
        yield return Wait.For(Step.Run);
    }
}

/// <summary>Removes items from the player's bag.</summary>
public sealed record RemovePlayerItem(ItemData Item, int Count = 1) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => SystemLocator.InventorySystem.RemoveItem(Item, Count);
}

/// <summary>Dresses the player character in an outfit, even if the player doesn't own it.</summary>
public sealed record EquipOutfit(Outfit Target) : InstantNode
{
    protected override void Execute(CutscenePlayback playback)
    {
        foreach (CostumeData costume in Target.costumes) GLOBAL.Player.EquipCostume(costume.type, costume);
        GLOBAL.Player.UpdateClothes();
    }
}

/// <summary>Gives the player a costume, and dresses the player character in it.</summary>
public sealed record PutOnCostume(CostumeData Target) : InstantNode
{
    protected override void Execute(CutscenePlayback playback)
    {
        SystemLocator.CostumeSystem.AddCostume(Target);
        GLOBAL.Player.EquipCostume(Target.type, Target);
        GLOBAL.Player.UpdateClothes();
    }
}

/// <summary>Gives the player a house, and makes it the player character's home.</summary>
public sealed record GetHouse : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => OwnHouse.MoveIn();
}

/// <summary>Completes a quest of a romance, even if it was never started, and starts the next one.</summary>
public sealed record UpdateQuestRelation(QuestData Target) : InstantNode
{
    protected override void Execute(CutscenePlayback playback)
    {
        Target.Complete();
        SystemLocator.QuestSystem.MarkCompleted(Target); // if it was never started
        (Target as ScriptedQuest)?.nextQuest?.Start();
    }
}

/// <summary>Sends a chat to the player's phone after the cutscene.</summary>
public sealed record RegisterChat(ChatGraph Target) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => Target.RegisterToPlay();
}

/// <summary>Plays another cutscene within this one. One that the player has seen is left out, unless it repeats.</summary>
public sealed record PlayOtherCutscene(CutsceneGraph Target) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback) => SystemLocator.CutsceneSystem.ChainPlay(Target);
}

/// <summary>Ends the cutscene early, to repeat it after some days.</summary>
public sealed record PostponeCutscene(int Days) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => playback.Postpone(Days);
}
