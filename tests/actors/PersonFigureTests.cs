/*
 * Checks the limbs of a PersonFigure while Angga walks, acts and rests, by stepping a QuietStage
 * and reading angles and positions. The tests share no state, since xUnit makes a new instance for
 * each. LimbOf finds a limb by its place in the draw order.
 */
using engine.tests;

namespace actor.tests;

public sealed class PersonFigureTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly PersonFigure _angga;

    public PersonFigureTests() => _angga = _quiet.Add("Angga").Add(new PersonFigure(new People(_quiet.Stage), "angga"));

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void He_sets_one_foot_before_the_other_and_comes_to_rest()
    {
        _quiet.Step();
        Limb frontLeg = LimbOf(BodyPart.FrontLeg), backLeg = LimbOf(BodyPart.BackLeg);
        var leading = new HashSet<bool>();

        _angga.Pace = 2.4f;
        for (int frame = 0; frame < 60; frame++)
        {
            _quiet.Step();
            // The set can hold only true and false, so a count of 2 means that the front leg was
            // ahead in some frames and not in others.
            leading.Add(frontLeg.Position.X < backLeg.Position.X);
        }
        Assert.Equal(2, leading.Count);

        _angga.Pace = 0;
        _quiet.Play(seconds: 0.2f);
        Assert.Equal((0, 0), (frontLeg.Angle, backLeg.Angle));
    }

    [Fact]
    public void He_holds_his_hands_before_him_while_he_is_busy()
    {
        _quiet.Step();
        Limb[] arms = [LimbOf(BodyPart.FrontArm), LimbOf(BodyPart.BackArm)];

        _angga.IsActing = true;
        _quiet.Play(seconds: 0.8f);
        Assert.All(arms, arm => Assert.True(arm.Angle < -20)); // he looks to the left

        _angga.IsActing = false;
        _quiet.Play(seconds: 0.2f);
        Assert.All(arms, arm => Assert.InRange(arm.Angle, -10, 10));
    }

    [Fact]
    public void Standing_and_walking_allocates_nothing()
    {
        _angga.Pace = 2.4f;
        // One second of walking comes first, so that memory needed only once is not counted.
        _quiet.Play(seconds: 1);

        long before = GC.GetAllocatedBytesForCurrentThread();
        _quiet.Play(seconds: 1);

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    private Limb LimbOf(BodyPart part)
    {
        Figure figure = _angga.Object.Children.Select(child => child.Get<Figure>()).OfType<Figure>().Single();
        // Relies on Figure.Limbs having the same order as DrawOrder; if the orders differed,
        // another limb would be returned.
        return figure.Limbs[Array.IndexOf(new People(_quiet.Stage).Table.DrawOrder, part)];
    }
}
