using engine.tests;

namespace actor.tests;

public sealed class PersonFigureTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly PersonPictures _personPictures;
    private readonly PersonFigure _angga;

    public PersonFigureTests()
    {
        _personPictures = new PersonPictures(_testStage.Stage);
        _angga = Add("angga");
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Walking_figure_alternates_its_legs_and_stops_with_straight_ones()
    {
        _testStage.Step();
        Limb frontLeg = LimbOf(BodyPart.FrontLeg), backLeg = LimbOf(BodyPart.BackLeg);
        var frontLegLeads = new HashSet<bool>();

        _angga.WalkSpeed = 2.4f;
        for (int frame = 0; frame < 60; frame++)
        {
            _testStage.Step();
            frontLegLeads.Add(frontLeg.Position.X < backLeg.Position.X);
        }
        Assert.Equal(2, frontLegLeads.Count);

        _angga.WalkSpeed = 0;
        _testStage.Play(seconds: 0.2f);
        Assert.Equal((0, 0), (frontLeg.Angle, backLeg.Angle));
    }

    [Fact]
    public void Busy_figure_raises_both_arms()
    {
        _testStage.Step();
        Limb[] arms = [LimbOf(BodyPart.FrontArm), LimbOf(BodyPart.BackArm)];

        _angga.IsWorking = true;
        _testStage.Play(seconds: 0.8f);
        Assert.All(arms, arm => Assert.True(arm.Angle < -20)); // Angga looks to the left

        _angga.IsWorking = false;
        _testStage.Play(seconds: 0.2f);
        Assert.All(arms, arm => Assert.InRange(arm.Angle, -10, 10));
    }

    [Fact]
    public void Wave_animation_plays_once_and_ends_early_when_the_figure_walks()
    {
        _angga.Clip = "wave";
        _testStage.Play(seconds: 1);
        Assert.True(Shows(_angga, BodyPart.BackArmRaised));
        _testStage.Play(seconds: 1);
        Assert.Equal((null, false), (_angga.Clip, Shows(_angga, BodyPart.BackArmRaised)));

        _angga.Clip = "wave";
        _testStage.Play(seconds: 1);
        _angga.WalkSpeed = 2.4f;
        _testStage.Step();
        Assert.Equal((null, false), (_angga.Clip, Shows(_angga, BodyPart.BackArmRaised)));
    }

    [Fact]
    public void Figure_blinks_and_moves_its_lips_while_speaking()
    {
        Assert.Contains(Face.Kedip, Faces(seconds: 7));
        Assert.DoesNotContain(Face.Bicara, Faces(seconds: 7));
        _angga.Speak();
        Assert.Contains(Face.Bicara, Faces(seconds: 0.2f));
    }

    [Theory]
    [InlineData("angga", true)]
    [InlineData("dinda", true)]
    [InlineData("pak-danu", true)] // replaces the umbrella that he always carries
    [InlineData("mang-pepeng", false)] // wears a helmet instead
    public void Figure_holds_an_umbrella_in_rain_unless_it_wears_a_helmet(string id, bool hasUmbrella)
    {
        PersonFigure person = Add(id);
        person.WalkSpeed = 2.4f;
        person.IsInRain = true;
        _testStage.Play(seconds: 0.1f);
        Assert.Equal(hasUmbrella, Shows(person, BodyPart.FrontArmBent));
        Assert.Equal(!hasUmbrella, Shows(person, BodyPart.FrontArm));

        person.IsInRain = false;
        _testStage.Play(seconds: 0.1f);
        Assert.True(Shows(person, BodyPart.FrontArm));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Figure_changes_clothes_when_the_new_ones_are_rendered_or_it_is_hidden(bool isHidden)
    {
        const string EverydayClothes = "people/angga/world", FestiveClothes = "people/angga:pesta/world";
        _testStage.Stage.Pictures.IsRendering = true;
        _testStage.StepUntil(() => FigureOf(_angga).CanShow(_personPictures.Doll("angga")!.Limb(BodyPart.Body)[0]));

        _angga.Show("angga:pesta");
        Assert.Equal(EverydayClothes, ShownClothes());
        if (isHidden)
        {
            _angga.Object.IsActive = false;
            _angga.Object.IsActive = true;
            _testStage.Step();
        }
        else _testStage.StepUntil(() => ShownClothes() != EverydayClothes);
        Assert.Equal(FestiveClothes, ShownClothes());

        string ShownClothes() => LimbOf(BodyPart.Body).Pictures[0].Name;
    }

    [Fact]
    public void Idle_figure_plays_varied_animations_unless_a_screen_is_open()
    {
        _angga.Object.Add(new IdleBehaviour(_personPictures, _angga));
        var playedClips = new List<string>();
        for (int frame = 0; frame < 60 * 1800; frame++)
        {
            string? before = _angga.Clip;
            _testStage.Step();
            if (before is null && _angga.Clip is { } clip) playedClips.Add(clip);
        }
        string ownClip = _personPictures.Table.Moves.Own["angga"];

        Assert.All(playedClips.Zip(playedClips.Skip(1)), static pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.Equal(_personPictures.Table.Moves.Everybody.Append(ownClip).Order(), playedClips.Distinct().Order());
        Assert.InRange(playedClips.Count(clip => clip == ownClip) / (float)playedClips.Count, 0.15f, 0.4f);

        while (_angga.Clip is null) _testStage.Step();
        _testStage.Add("screen").Add(new Canvas());
        _testStage.Play(seconds: 20);
        Assert.Null(_angga.Clip); // none while a screen is open
    }

    [Fact]
    public void Standing_and_walking_figure_allocates_no_memory()
    {
        _angga.Object.Add(new IdleBehaviour(_personPictures, _angga));
        StandAndWalk(seconds: 1800); // until each animation has played once

        long before = GC.GetAllocatedBytesForCurrentThread();
        StandAndWalk(seconds: 60);

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void StandAndWalk(float seconds)
        {
            _testStage.Play(seconds);
            _angga.WalkSpeed = 2.4f;
            _testStage.Play(seconds: 1);
            _angga.WalkSpeed = 0;
        }
    }

    private PersonFigure Add(string id) => _testStage.Add(id).Add(new PersonFigure(_personPictures, id));

    private HashSet<Face> Faces(float seconds)
    {
        var faces = new HashSet<Face>();
        for (int frames = (int)(seconds * 60); frames > 0; frames--)
        {
            _testStage.Step();
            IEnumerable<string> pictureNames = from limb in FigureOf(_angga).Limbs from picture in limb.Pictures select picture.Name;
            faces.Add(Enum.GetValues<Face>()
                .FirstOrDefault(face => pictureNames.Any(name => name.EndsWith($"-{face}", StringComparison.Ordinal))));
        }
        return faces;
    }

    private Limb LimbOf(BodyPart part) => FigureOf(_angga).Limbs.Single(limb => IsOfKind(limb, part));
    private bool Shows(PersonFigure person, BodyPart part) => FigureOf(person).Limbs.Exists(limb => IsOfKind(limb, part));

    /// <summary>Limbs of one kind have the same bounds in the pictures of each person.</summary>
    private bool IsOfKind(Limb limb, BodyPart part) => limb.Pictures[0].Bounds == _personPictures.Doll("angga")!.Limb(part)[0].Bounds;

    private static Figure FigureOf(PersonFigure person) =>
        person.Object.Children.Select(static child => child.Get<Figure>()).OfType<Figure>().Single();
}
