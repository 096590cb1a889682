using System.Collections;
using actor;
using core;
using outfit;
using quest;
using relation;
using userInterface;

namespace cutscene;

/// <summary>He is her husband from now on, and all others know that they hope in vain.</summary>
public sealed record AfterWedding(BachelorData Husband) : PromptNode
{
    protected override void Do(Performance scene)
    {
        GLOBAL.Husband = Husband;
        foreach (BachelorRelation other in SystemLocator.RelationSystem.Bachelors)
        {
            if (other.Data != Husband) SystemLocator.RelationSystem.RejectBachelor(other.Actor);
        }
    }
}

/// <summary>She parts from him, or turns him down.</summary>
public sealed record RejectBachelor(BachelorData Man) : PromptNode
{
    protected override void Do(Performance scene) => Romance.Part(SystemLocator.RelationSystem.Find(Man));
}

/// <summary>She is sorry, and he may hope again.</summary>
public sealed record ReviveFromRejected(BachelorData Man) : PromptNode
{
    protected override void Do(Performance scene) =>
        SystemLocator.RelationSystem.ReviveBachelor(SystemLocator.RelationSystem.Find(Man).Actor);
}

/// <summary>
/// He has asked to see her once more, since she is about to marry somebody else, and she decides. The wedding of the one comes
/// next, with rice from the other.
/// </summary>
public sealed record DecideLastTry(BachelorData Rival, bool IsChosen) : PromptNode
{
    protected override void Do(Performance scene)
    {
        BachelorRelation rival = SystemLocator.RelationSystem.Find(Rival);
        if (IsChosen) Romance.Choose(rival);
        else Romance.Refuse(rival);
    }
}

/// <summary>What has to do with a demand that she is at. When there is none, nothing follows either.</summary>
public abstract record DemandNode(AntagonistData Antagonist) : CutsceneNode
{
    public sealed override IEnumerator Play(Performance scene)
    {
        IActor? actor = SystemLocator.ActorSystem.FindActor(Antagonist);
        if (actor is not null && SystemLocator.RelationSystem.Records[actor] is AntagonistRelation { RunningQuest: { } demand })
        {
            yield return Play(scene, demand);
        }
        else scene.EndBranch(this);
    }

    protected abstract IEnumerator Play(Performance scene, AntagonistQuestInstance demand);
}

/// <summary>She pays for a demand that she has forgotten. The scene waits until she has read what it costs her.</summary>
public sealed record ShowPopUpFailAntagonistQuest(AntagonistData Antagonist) : DemandNode(Antagonist)
{
    protected override IEnumerator Play(Performance scene, AntagonistQuestInstance demand)
    {
        yield return Wait.For(closed => UISystem.GetPopUp<PopUpFailAntagonistQuest>().Set(demand, () =>
        {
            demand.Punish();
            closed();
        }));
    }
}

/// <summary>What sort of thing is demanded leads on to one of these. In all that follows [itemquest] is that thing.</summary>
public sealed record PlayDialogAntagonist(
    AntagonistData Antagonist, CutsceneNode? questMakanan, CutsceneNode? questBarang, CutsceneNode? questTangkapan) : DemandNode(Antagonist)
{
    public override IEnumerable<CutsceneNode> Inner => new[] { questMakanan, questBarang, questTangkapan }.OfType<CutsceneNode>();

    protected override IEnumerator Play(Performance scene, AntagonistQuestInstance demand)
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

/// <summary>She marries in one of three outfits. It is hers from then on.</summary>
public sealed record ChooseWeddingDress : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        SceneObject room = GLOBAL.PersistentScene.Add("Wedding dresses");
        try
        {
            WeddingDressChoice choice = room.Add(new WeddingDressChoice(Stage.Current.Kit));
            yield return Wait.Until(() => choice.IsMade);
            GLOBAL.Player.DressAnew();
        }
        finally
        {
            room.Destroy();
        }
    }
}
