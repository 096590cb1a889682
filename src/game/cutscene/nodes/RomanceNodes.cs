using System.Collections;
using actor;
using core;
using outfit;
using quest;
using relation;
using userInterface;

namespace cutscene;

/// <summary>Makes a bachelor the husband, and rejects all others.</summary>
public sealed record AfterWedding(BachelorData Husband) : PromptNode
{
    protected override void Do(CutscenePlayback scene)
    {
        GLOBAL.Husband = Husband;
        foreach (BachelorRelation other in SystemLocator.RelationSystem.Bachelors)
        {
            if (other.Data != Husband) SystemLocator.RelationSystem.RejectBachelor(other.Actor);
        }
    }
}

/// <summary>Ends the relationship with a bachelor, or turns him down.</summary>
public sealed record RejectBachelor(BachelorData Man) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => Romance.Part(SystemLocator.RelationSystem.Find(Man));
}

/// <summary>Gives a rejected bachelor another chance.</summary>
public sealed record ReviveFromRejected(BachelorData Man) : PromptNode
{
    protected override void Do(CutscenePlayback scene) =>
        SystemLocator.RelationSystem.ReviveBachelor(SystemLocator.RelationSystem.Find(Man).Actor);
}

/// <summary>
/// The player's answer to a rival who asks for a last meeting before the wedding. Plans the wedding with the chosen man.
/// </summary>
public sealed record DecideLastTry(BachelorData Rival, bool IsChosen) : PromptNode
{
    protected override void Do(CutscenePlayback scene)
    {
        BachelorRelation rival = SystemLocator.RelationSystem.Find(Rival);
        if (IsChosen) Romance.Choose(rival);
        else Romance.Refuse(rival);
    }
}

/// <summary>Base class of steps about the running demand of an antagonist. If there is none, the branch ends.</summary>
public abstract record DemandNode(AntagonistData Antagonist) : CutsceneNode
{
    public sealed override IEnumerator Play(CutscenePlayback scene)
    {
        IActor? actor = SystemLocator.ActorSystem.FindActor(Antagonist);
        if (actor is not null && SystemLocator.RelationSystem.Records[actor] is AntagonistRelation { RunningQuest: { } demand })
        {
            yield return Play(scene, demand);
        }
        else scene.EndBranch(this);
    }

    protected abstract IEnumerator Play(CutscenePlayback scene, AntagonistQuestInstance demand);
}

/// <summary>
/// Shows and applies the penalty for a forgotten demand. The cutscene goes on when the player has closed the pop-up.
/// </summary>
public sealed record ShowPopUpFailAntagonistQuest(AntagonistData Antagonist) : DemandNode(Antagonist)
{
    protected override IEnumerator Play(CutscenePlayback scene, AntagonistQuestInstance demand)
    {
        yield return Wait.For(closed => UISystem.GetPopUp<PopUpFailAntagonistQuest>().Set(demand, () =>
        {
            demand.Punish();
            closed();
        }));
    }
}

/// <summary>Plays one of these steps, depending on the kind of the demanded item. From then on, [itemquest] is that item.</summary>
public sealed record PlayDialogAntagonist(
    AntagonistData Antagonist, CutsceneNode? questMakanan, CutsceneNode? questBarang, CutsceneNode? questTangkapan) : DemandNode(Antagonist)
{
    public override IEnumerable<CutsceneNode> ChildNodes => new[] { questMakanan, questBarang, questTangkapan }.OfType<CutsceneNode>();

    protected override IEnumerator Play(CutscenePlayback scene, AntagonistQuestInstance demand)
    {
        CutsceneNode? words = demand.Type switch
        {
            AntagonistItemType.Makanan => questMakanan,
            AntagonistItemType.Barang => questBarang,
            AntagonistItemType.Tangkapan => questTangkapan,
            var type => throw new ArgumentOutOfRangeException(nameof(demand), type, null),
        };
        scene.Demand = demand;
        if (words is not null) yield return words.Play(scene);
        else scene.EndBranch(this);
    }
}

/// <summary>Lets the player choose one of three wedding outfits, and keep it.</summary>
public sealed record ChooseWeddingDress : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback scene)
    {
        SceneObject room = GLOBAL.PersistentScene.Add("Wedding dresses");
        try
        {
            WeddingDressChoice choice = room.Add(new WeddingDressChoice(Stage.Current.Theme));
            yield return Wait.Until(() => choice.IsMade);
            GLOBAL.Player.DressAnew();
        }
        finally
        {
            room.Destroy();
        }
    }
}
