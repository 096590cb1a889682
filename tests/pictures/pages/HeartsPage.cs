/*
 * Changes the relations of three people in the running game and then shows a name plate and hearts
 * for them and for "Mama", whose relation is left as it is. The rows are built after the changes,
 * so that they show the new values.
 */
using actor;
using core;
using relation;
using userInterface;

namespace pictures;

/// <summary>Hearts of a friend, a bachelor and a rejected bachelor, and the gauge of the mother.</summary>
internal sealed class HeartsPage(UITheme theme) : Canvas
{
    protected override void OnStart()
    {
        RelationSystem relations = SystemLocator.RelationSystem;
        relations.HoldRelationChange(); // avoids floating texts
        Find("Bu Nina").AddRelation(400);
        Find("Indra").AddRelation(889);
        Find("Angga").AddRelation(300);
        relations.ReleaseRelationChange();
        // Comes after the points were added, so "Angga" is rejected with his 300 points already
        // counted.
        relations.RejectBachelor(Find("Angga"));
        Children =
        [
            new Fill(Color.Hex("#E9F1D6")),
            new Column { Anchor = Anchor.Center, Spacing = 40, Children = [Row("Bu Nina"), Row("Indra"), Row("Angga"), Row("Mama")] },
        ];
    }

    private Row Row(string name)
    {
        var hearts = new HeartView(theme);
        hearts.Set(Find(name));
        return new Row { Spacing = 20, Children = [new NamePlate(theme, Find(name).Name), hearts] };
    }

    private IActor Find(string name) => SystemLocator.ActorSystem.FindActor(Stage.Content.Get<ActorData>(name))!;
}
