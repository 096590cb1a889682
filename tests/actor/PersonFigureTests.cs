/*
 * Checks how a PersonFigure animates by running a TestStage frame by frame and reading the limbs
 * and picture names shown afterwards. xUnit builds the class anew for each test, so the stage and
 * the figure _angga belong to one test alone. A test sets a property such as WalkSpeed, Clip or
 * IsWorking, lets the stage play, then looks limbs up through LimbOf or Shows. Both go through
 * FigureOf and tell limbs apart by the bounds of their first picture, compared with Angga's doll.
 */
namespace actor.tests;

/// <summary>Animations of a figure in the world, shown by Angga.</summary>
public sealed class PersonFigureTests : IDisposable
{
    // In world units per second.
    private const float WalkSpeed = 2.4f;

    private const int FramesPerSecond = 60, SecondsInHalfAnHour = 1800;

    // A figure blinks every three to six seconds.
    private const float SecondsUntilBlink = 7;

    // Names of the pictures of Angga's body.
    private const string EverydayClothes = "people/angga/world", FestiveClothes = "people/angga:pesta/world";

    private readonly TestStage _testStage = new();
    private readonly PersonPictures _personPictures;
    private readonly PersonFigure _angga;

    public PersonFigureTests()
    {
        _personPictures = new PersonPictures(_testStage.Stage);
        _angga = Add("angga");
    }

    private string ShownClothes => LimbOf(BodyPart.Body).Pictures[0].Name;

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Walking_figure_alternates_its_legs()
    {
        _testStage.Step();
        Limb frontLeg = LimbOf(BodyPart.FrontLeg), backLeg = LimbOf(BodyPart.BackLeg);
        _angga.WalkSpeed = WalkSpeed;

        bool hasFrontLegLed = false, hasBackLegLed = false;
        for (int frame = 0; frame < FramesPerSecond; frame++)
        {
            _testStage.Step();
            // The smaller x leads, as it lies further to the left; equal positions count for the
            // back leg. Sixty frames have to bring both cases.
            if (frontLeg.Position.X < backLeg.Position.X) hasFrontLegLed = true; // Angga looks to the left
            else hasBackLegLed = true;
        }
        Assert.True(hasFrontLegLed);
        Assert.True(hasBackLegLed);
    }

    [Fact]
    public void Figure_stops_with_straight_legs()
    {
        _testStage.Step();
        Limb frontLeg = LimbOf(BodyPart.FrontLeg), backLeg = LimbOf(BodyPart.BackLeg);
        _angga.WalkSpeed = WalkSpeed;
        _testStage.Play(seconds: 1);

        _angga.WalkSpeed = 0;
        _testStage.Play(seconds: 0.2f);
        Assert.Equal((0, 0), (frontLeg.Angle, backLeg.Angle));
    }

    /// <summary>
    /// The two times lie on either side of the landing. At 0.2 seconds the raised foot still has to
    /// come down and count; at 0.3 seconds it has counted already, and stopping must not add a
    /// second step.
    /// </summary>
    [Theory]
    [InlineData(0.2f)] // one foot is raised
    [InlineData(0.3f)] // the foot has just landed
    public void Figure_that_stops_within_its_first_step_makes_one_footstep(float secondsWalking)
    {
        int footsteps = 0;
        _angga.Stepped += () => footsteps++;
        _angga.WalkSpeed = WalkSpeed;
        _testStage.Play(secondsWalking);
        _angga.WalkSpeed = 0;
        _testStage.Play(seconds: 0.2f);
        Assert.Equal(1, footsteps);
    }

    [Fact]
    public void Working_figure_raises_both_arms()
    {
        _testStage.Step();
        // The same Limb objects are read after both changes, so the figure has to move its limbs
        // rather than replace them.
        Limb[] arms = [LimbOf(BodyPart.FrontArm), LimbOf(BodyPart.BackArm)];

        _angga.IsWorking = true;
        _testStage.Play(seconds: 0.8f);
        Assert.All(arms, arm => Assert.True(arm.Angle < -20)); // Angga looks to the left

        _angga.IsWorking = false;
        _testStage.Play(seconds: 0.2f);
        Assert.All(arms, arm => Assert.InRange(arm.Angle, -10, 10));
    }

    [Fact]
    public void Wave_animation_plays_once()
    {
        _angga.Clip = "wave";
        _testStage.Play(seconds: 1);
        Assert.True(Shows(_angga, BodyPart.BackArmRaised));

        _testStage.Play(seconds: 1);
        Assert.Null(_angga.Clip);
        Assert.False(Shows(_angga, BodyPart.BackArmRaised));
    }

    [Fact]
    public void Animation_ends_early_when_the_figure_walks()
    {
        _angga.Clip = "wave";
        _testStage.Play(seconds: 1);
        _angga.WalkSpeed = WalkSpeed;
        _testStage.Step();
        Assert.Null(_angga.Clip);
        Assert.False(Shows(_angga, BodyPart.BackArmRaised));
    }

    [Fact]
    public void Figure_blinks() => Assert.Contains(Face.Kedip, ShownFaces(SecondsUntilBlink));

    [Fact]
    public void Figure_moves_its_lips_only_while_speaking()
    {
        Assert.DoesNotContain(Face.Bicara, ShownFaces(SecondsUntilBlink));
        _angga.Speak();
        Assert.Contains(Face.Bicara, ShownFaces(seconds: 0.2f));
    }

    [Theory]
    [InlineData("angga", true)]
    [InlineData("dinda", true)]
    [InlineData("pak-danu", true)] // replaces the umbrella that he always carries
    [InlineData("mang-pepeng", false)] // wears a helmet instead
    public void Figure_holds_an_umbrella_in_rain_unless_it_wears_a_helmet(string id, bool hasUmbrella)
    {
        // For "angga" this adds a second figure beside the one from the constructor, so the checks
        // below pass the person on instead of using LimbOf, which looks at _angga alone.
        PersonFigure person = Add(id);
        person.WalkSpeed = WalkSpeed;
        person.IsInRain = true;
        _testStage.Play(seconds: 0.1f);
        Assert.Equal(hasUmbrella, Shows(person, BodyPart.FrontArmBent));
        Assert.Equal(!hasUmbrella, Shows(person, BodyPart.FrontArm));

        person.IsInRain = false;
        _testStage.Play(seconds: 0.1f);
        Assert.True(Shows(person, BodyPart.FrontArm));
    }

    [Fact]
    public void Figure_keeps_its_old_clothes_until_the_new_ones_are_rendered()
    {
        ShowFestiveClothes();
        Assert.Equal(EverydayClothes, ShownClothes);

        _testStage.StepUntil(() => ShownClothes != EverydayClothes);
        Assert.Equal(FestiveClothes, ShownClothes);
    }

    [Fact]
    public void Hidden_figure_changes_clothes_at_once()
    {
        ShowFestiveClothes();
        // Being switched off and on lets the figure take the new clothes without a wait until they
        // are rendered; one step has to suffice.
        _angga.Object.IsActive = false;
        _angga.Object.IsActive = true;
        _testStage.Step();
        Assert.Equal(FestiveClothes, ShownClothes);
    }

    [Fact]
    public void Idle_figure_plays_varied_animations_and_sometimes_its_own()
    {
        _angga.Object.Add(new IdleBehaviour(_personPictures, _angga));
        List<string> playedClips = [];
        for (int frame = 0; frame < FramesPerSecond * SecondsInHalfAnHour; frame++)
        {
            string? previousClip = _angga.Clip;
            _testStage.Step();
            // A clip is counted in the frame where it begins: none before the step, one after it.
            // A clip that runs for many frames is thus added once.
            if (previousClip is null && _angga.Clip is { } clip) playedClips.Add(clip);
        }
        string ownClip = _personPictures.Table.Moves.Own["angga"];

        // Pairs each clip with the next, so a, b, c gives (a, b) and (b, c), and no clip may
        // follow itself.
        Assert.All(playedClips.Zip(playedClips.Skip(1)), static pair => Assert.NotEqual(pair.First, pair.Second));
        // Both sides are sorted because clips come in varying order. Each shared clip and Angga's
        // own must occur at least once, and no other.
        Assert.Equal(_personPictures.Table.Moves.Everybody.Append(ownClip).Order(), playedClips.Distinct().Order());
        // The cast keeps the division from rounding down to 0; 30 own clips among 120, for
        // instance, give 0.25.
        Assert.InRange(playedClips.Count(clip => clip == ownClip) / (float)playedClips.Count, 0.15f, 0.4f);
    }

    [Fact]
    public void Idle_figure_stands_still_while_a_screen_is_open()
    {
        _angga.Object.Add(new IdleBehaviour(_personPictures, _angga));
        while (_angga.Clip is null) _testStage.Step();
        _testStage.Add("screen").Add(new Canvas());
        _testStage.Play(seconds: 20); // otherwise a clip would begin after 12 seconds at most
        Assert.Null(_angga.Clip);
    }

    [Fact]
    public void Standing_and_walking_figure_allocates_no_memory()
    {
        _angga.Object.Add(new IdleBehaviour(_personPictures, _angga));
        StandAndWalk(SecondsInHalfAnHour); // until each animation has played once

        // Counts the bytes of this thread only, so it covers what the stage does on the calling
        // thread. What is allocated once, at a first use, has to be over by now.
        long before = GC.GetAllocatedBytesForCurrentThread();
        StandAndWalk(secondsStanding: 60);

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void StandAndWalk(float secondsStanding)
        {
            _testStage.Play(secondsStanding);
            _angga.WalkSpeed = WalkSpeed;
            _testStage.Play(seconds: 1);
            _angga.WalkSpeed = 0;
        }
    }

    private PersonFigure Add(string id) => _testStage.Add(id).Add(new PersonFigure(_personPictures, id));

    /// <summary>Changes Angga's clothes while he is visible.</summary>
    private void ShowFestiveClothes()
    {
        _testStage.Stage.Pictures.IsRendering = true;
        // Waits until the everyday body can be shown, so that there are old clothes to keep when
        // Show asks for new ones.
        _testStage.StepUntil(() => FigureOf(_angga).CanShow(_personPictures.Doll("angga")!.Limb(BodyPart.Body)[0]));
        _angga.Show("angga:pesta");
    }

    /// <summary>Plays for a time, and returns all faces that were visible.</summary>
    private HashSet<Face> ShownFaces(float seconds)
    {
        var faces = new HashSet<Face>();
        for (int frames = (int)(seconds * FramesPerSecond); frames > 0; frames--)
        {
            _testStage.Step();
            IEnumerable<string> pictureNames = from limb in FigureOf(_angga).Limbs from picture in limb.Pictures select picture.Name;
            // A face is recognised by the end of a picture name, such as "-Kedip". If no name
            // matches, FirstOrDefault gives the enum value 0, which then enters the set.
            faces.Add(Enum.GetValues<Face>()
                .FirstOrDefault(face => pictureNames.Any(name => name.EndsWith($"-{face}", StringComparison.Ordinal))));
        }
        return faces;
    }

    /// <summary>
    /// Expects exactly one match and throws otherwise, whereas Shows below accepts that a limb is
    /// missing.
    /// </summary>
    private Limb LimbOf(BodyPart part) => FigureOf(_angga).Limbs.Single(limb => IsOfKind(limb, part));
    private bool Shows(PersonFigure person, BodyPart part) => FigureOf(person).Limbs.Exists(limb => IsOfKind(limb, part));

    /// <summary>Limbs of one kind have the same bounds in the pictures of each person.</summary>
    private bool IsOfKind(Limb limb, BodyPart part) => limb.Pictures[0].Bounds == _personPictures.Doll("angga")!.Limb(part)[0].Bounds;

    /// <summary>
    /// The Figure sits on a child of the person's object. OfType drops the nulls of children
    /// without one, and Single then demands exactly one.
    /// </summary>
    private static Figure FigureOf(PersonFigure person) =>
        person.Object.Children.Select(static child => child.Get<Figure>()).OfType<Figure>().Single();
}
