using System.Collections;
using actor;
using core;
using outfit;
using quest;
using relation;
using userInterface;

namespace cutscene;

/// <summary>Makes a bachelor the husband, and rejects all others.</summary>
public sealed record AfterWedding(BachelorData Husband) : InstantNode
{
    protected override void Execute(CutscenePlayback playback)
    {
        GLOBAL.Husband = Husband;
        foreach (BachelorRelation other in SystemLocator.RelationSystem.Bachelors)
        {
            if (other.Data != Husband) SystemLocator.RelationSystem.RejectBachelor(other.Actor);
        }
    }
}

/// <summary>Ends the relationship with a bachelor, or turns him down.</summary>
public sealed record RejectBachelor(BachelorData Bachelor) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => Romance.BreakUp(SystemLocator.RelationSystem.Find(Bachelor));
}

/// <summary>Gives a rejected bachelor another chance.</summary>
public sealed record ReviveFromRejected(BachelorData Bachelor) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) =>
        SystemLocator.RelationSystem.ReviveBachelor(SystemLocator.RelationSystem.Find(Bachelor).Actor);
}

/// <summary>
/// The player's choice at a rival's last try before the wedding with another man. Plans the wedding with the chosen one.
/// </summary>
public sealed record DecideLastTry(BachelorData Rival, bool IsChosen) : InstantNode
{
    protected override void Execute(CutscenePlayback playback)
    {
        BachelorRelation rival = SystemLocator.RelationSystem.Find(Rival);
        if (IsChosen) Romance.ChooseRival(rival);
        else Romance.RejectRival(rival);
    }
}

/// <summary>Base class of steps about the running demand of an antagonist. If there is none, the branch ends.</summary>
public abstract record DemandNode(AntagonistData Antagonist) : CutsceneNode
{
    public sealed override IEnumerator Play(CutscenePlayback playback)
    {
        IActor? actor = SystemLocator.ActorSystem.FindActor(Antagonist);
        if (actor is not null && SystemLocator.RelationSystem.Records[actor] is AntagonistRelation { RunningQuest: { } demand })
        {
            yield return Play(playback, demand);
        }
        else playback.EndBranch(this);
    }

    protected abstract IEnumerator Play(CutscenePlayback playback, AntagonistQuestInstance demand);
}

/// <summary>
/// Shows and applies the penalty for a forgotten demand. The cutscene goes on when the player has closed the pop-up.
/// </summary>
public sealed record ShowPopUpFailAntagonistQuest(AntagonistData Antagonist) : DemandNode(Antagonist)
{
    protected override IEnumerator Play(CutscenePlayback playback, AntagonistQuestInstance demand)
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

    protected override IEnumerator Play(CutscenePlayback playback, AntagonistQuestInstance demand)
    {
        CutsceneNode? step = demand.Type switch
        {
            AntagonistItemType.Makanan => questMakanan,
            AntagonistItemType.Barang => questBarang,
            AntagonistItemType.Tangkapan => questTangkapan,
            var type => throw new ArgumentOutOfRangeException(nameof(demand), type, null),
        };
        playback.Demand = demand;
        if (step is not null) yield return step.Play(playback);
        else playback.EndBranch(this);
    }
}

/// <summary>Lets the player choose one of three wedding outfits, and keep it.</summary>
public sealed record ChooseWeddingDress : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback)
    {
        SceneObject root = GLOBAL.PersistentScene.Add("Wedding dresses");
        try
        {
            WeddingDressChoice choice = root.Add(new WeddingDressChoice(Stage.Current.Theme));
            yield return Wait.Until(() => choice.IsConfirmed);
            GLOBAL.Player.UpdateClothes();
        }
        finally
        {
            root.Destroy();
        }
    }
}
