using actor;
using core;
using relation;
using userInterface;

namespace pictures;

/// <summary>What a friend, a man whom she could marry and one whom she has turned down feel for her.</summary>
internal sealed class HeartsPage(Kit kit) : Canvas
{
    protected override void OnStart()
    {
        RelationSystem relations = SystemLocator.RelationSystem;
        relations.HoldRelationChange(); // and nothing is said over her head
        Find("Bu Nina").AddRelation(400);
        Find("Indra").AddRelation(889);
        Find("Angga").AddRelation(300);
        relations.ReleaseRelationChange();
        relations.RejectBachelor(Find("Angga"));
        Children =
        [
            new Fill(Color.Hex("#E9F1D6")),
            new Column { Anchor = Anchor.Middle, Spacing = 40, Children = [Row("Bu Nina"), Row("Indra"), Row("Angga"), Row("Mama")] },
        ];
    }

    private Row Row(string name)
    {
        var hearts = new HeartView(kit);
        hearts.Set(Find(name));
        return new Row { Spacing = 20, Children = [new NamePlate(kit, Find(name).Name), hearts] };
    }

    private IActor Find(string name) => SystemLocator.ActorSystem.FindActor(Stage.Content.Get<ActorData>(name))!;
}
