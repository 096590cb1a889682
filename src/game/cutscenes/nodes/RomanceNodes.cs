using System.Collections;
using actor;
using core;
using outfit;
using relation;
using userInterface;

namespace cutscene;

/// <summary>He is her husband from now on, and all others know that they hope in vain.</summary>
public sealed record AfterWedding(BachelorData Husband) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        GLOBAL.Husband = Husband;
        foreach (BachelorRelation other in SystemLocator.RelationSystem.Bachelors)
        {
            if (other.Data != Husband) SystemLocator.RelationSystem.RejectBachelor(other.Actor);
        }
        yield break;
    }
}

/// <summary>She parts from him.</summary>
public sealed record RejectBachelor(BachelorData Man) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        Romance.Part(SystemLocator.RelationSystem.Find(Man));
        yield break;
    }
}

/// <summary>She is sorry, and he may hope again.</summary>
public sealed record ReviveFromRejected(BachelorData Man) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        SystemLocator.RelationSystem.ReviveBachelor(SystemLocator.RelationSystem.Find(Man).Actor);
        yield break;
    }
}

/// <summary>
/// He has asked to see her once more, since she is about to marry somebody else, and she decides. The wedding of the one comes
/// next, with rice from the other.
/// </summary>
public sealed record DecideLastTry(BachelorData Rival, bool IsChosen) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        BachelorRelation rival = SystemLocator.RelationSystem.Find(Rival);
        if (IsChosen) Romance.Choose(rival);
        else Romance.Refuse(rival);
        yield break;
    }
}

/// <summary>She pays for a demand that she has forgotten. The scene waits until she has read what it costs her.</summary>
public sealed record ShowPopUpFailAntagonistQuest(AntagonistData Antagonist) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        if (SystemLocator.ActorSystem.FindActor(Antagonist) is not { } actor) yield break;
        if (SystemLocator.RelationSystem.Records[actor] is not AntagonistRelation { RunningQuest: { } demand }) yield break;

        bool isClosed = false;
        UISystem.GetPopUp<PopUpFailAntagonistQuest>().Set(demand, () =>
        {
            demand.Punish();
            isClosed = true;
        });
        yield return Wait.Until(() => isClosed);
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
