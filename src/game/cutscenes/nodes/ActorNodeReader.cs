/*
 * Turns a written sentence about actors, props or the camera into the cutscene node that carries
 * it out. The table pairs an example sentence with a function that takes the parts filled in by
 * the author and builds the node; the helpers below it check or convert parts for which a plain
 * typed read is not enough. Nothing moves on stage here, since the functions only create nodes,
 * which are played later. Bad input met by the helpers ends in a FormatException with a text meant
 * for the author.
 */
using actor;
using rules;

namespace cutscene;

/// <summary>Sentences for steps with actors, props and the camera. The first sentence that matches is used.</summary>
internal static class ActorWords
{
    /// <summary>
    /// The only words that "PERSON feels FACE" accepts. Each must also be the name of a Face
    /// member, apart from upper and lower case, or Feeling fails in Enum.Parse instead of giving
    /// its own message. Tidur and Normal are left out, as the sentences about shutting and opening
    /// both eyes set those.
    /// </summary>
    private static readonly string[] s_feelings = ["senang", "sedih", "marah", "malu", "kaget"];

    /// <summary>
    /// Parts are counted from 0 in the order of the example, and sample numbers count as parts: in
    /// "there are 12 THING from SPOT to SPOT" the 12 is part 0, THING is 1 and the spots are 2 and
    /// 3. Rewording an example can therefore shift the indexes in its function. As the first match
    /// wins, a longer sentence belongs above a shorter one that begins alike, as "sits at a table"
    /// stands above "sits". Where an exit is not named, default is passed in its place. MOVE, LOOK
    /// and NAME go on as plain text.
    /// </summary>
    public static (string Example, Func<Said, CutsceneNode> Read)[] Sentences { get; } =
    [
        ("camera on PERSON", static said => new CameraFollowTo(said.Get<Role>(0))),
        ("camera goes to SPOT", static said => new CameraTravel(said.Get<Spot>(0))),

        ("there is THING at every PICTURE", static said => new CoverThings(said.Get<StageProp>(0), said.Get<Picture>(1))),
        ("there are 12 THING from SPOT to SPOT", static said =>
            new SpawnRow(said.Get<int>(0), said.Get<StageProp>(1), said.Get<Spot>(2), said.Get<Spot>(3))),
        ("there is THING at SPOT", static said => new SpawnObject(said.Get<StageProp>(0), said.Get<Spot>(1))),
        ("PERSON gives THING to PERSON", static said => new GiveObject(said.Get<Role>(0), said.Get<StageProp>(1), said.Get<Role>(2))),
        ("PERSON passes THING to PERSON", static said =>
            new GiveObject(said.Get<Role>(0), said.Get<StageProp>(1), said.Get<Role>(2)) { IsKept = true }),
        ("PERSON drops THING at SPOT",
            static said => new DropObject(said.Get<Role>(0), said.Get<StageProp>(1), said.Get<Spot>(2))),
        ("PERSON has THING on the head", static said => new HoldObject(said.Get<Role>(0), said.Get<StageProp>(1), Carrying.OnHead)),
        ("PERSON rides THING to SPOT",
            static said => new RideObject(said.Get<Role>(0), said.Get<StageProp>(1), said.Get<Spot>(2))),
        ("PERSON races THING to SPOT",
            static said => new RideObject(said.Get<Role>(0), said.Get<StageProp>(1), said.Get<Spot>(2), RideObject.Race)),
        ("PERSON pushes THING to SPOT",
            static said => new PushObject(said.Get<Role>(0), said.Get<StageProp>(1), said.Get<Spot>(2))),
        ("PERSON holds THING", static said => new HoldObject(said.Get<Role>(0), said.Get<StageProp>(1), Carrying.Beside)),
        ("PERSON carries THING", static said => new HoldObject(said.Get<Role>(0), said.Get<StageProp>(1), Carrying.InHand)),
        ("THING passes behind PICTURE", static said => new PassBehind(said.Get<StageProp>(0), said.Get<Picture>(1))),
        ("all near SPOT is put away", static said => new PutAwayNear(said.Get<Spot>(0))),
        ("PICTURE is put away", static said => new PutAway(said.Get<Picture>(0))),
        ("THING becomes THING", static said => new ChangeObject(said.Get<StageProp>(0), said.Get<StageProp>(1))),
        ("THING slides to SPOT", static said => new SlideObject(said.Get<StageProp>(0), said.Get<Spot>(1))),
        ("THING appears large", static said => new ShowObjectLarge(said.Get<StageProp>(0))),
        ("THING vanishes", static said => new RemoveObject(said.Get<StageProp>(0))),

        ("PERSON comes from EXIT to SPOT", static said => new ComeOnStage(One(said), said.Get<Exit>(1), said.Get<Spot>(2))),
        ("PERSON comes to SPOT", static said => new ComeOnStage(One(said), default, said.Get<Spot>(1))),
        ("PERSON comes from EXIT", static said => new ComeOnStage(One(said), said.Get<Exit>(1))),
        ("PERSON runs from EXIT to SPOT", static said =>
            new ComeOnStage(One(said), said.Get<Exit>(1), said.Get<Spot>(2), MoveActor.Run)),
        ("PERSON walks 3 steps SIDE", static said => new MoveActor(said.Get<Role>(0), Aside(said))),
        ("PERSON runs 3 steps SIDE", static said => new MoveActor(said.Get<Role>(0), Aside(said), MoveActor.Run)),
        ("PERSON walks up to PERSON", static said => new MoveActor(said.Get<Role>(0), new SpotBeside(said.Get<Role>(1)))),
        ("PERSON runs up to PERSON", static said => new MoveActor(said.Get<Role>(0), new SpotBeside(said.Get<Role>(1)), MoveActor.Run)),
        ("PERSON walks to SPOT", static said => new MoveActor(said.Get<Role>(0), said.Get<Spot>(1))),
        ("PERSON runs to SPOT", static said => new MoveActor(said.Get<Role>(0), said.Get<Spot>(1), MoveActor.Run)),
        ("all go round SPOT for 5.5", static said => new GoRound(said.Get<Spot>(0), said.Get<float>(1))),
        ("PERSON hops to SPOT", static said => new HopActor(said.Get<Role>(0), said.Get<Spot>(1))),
        ("PERSON runs backwards to SPOT",
            static said => new Backwards(new MoveActor(said.Get<Role>(0), said.Get<Spot>(1), MoveActor.Run))),
        ("PERSON steps forward", static said => new MoveActor(said.Get<Role>(0), new SpotAhead(Steps: 2))),
        ("PERSON steps back", static said => new Backwards(new MoveActor(said.Get<Role>(0), new SpotAhead(Steps: -2)))),
        ("PERSON leaves backwards to EXIT", static said => new Backwards(new LeaveStage(said.Get<Role>(0), said.Get<Exit>(1)))),
        ("PERSON leaves to EXIT", static said => new LeaveStage(said.Get<Role>(0), said.Get<Exit>(1))),
        ("PERSON leaves", static said => new LeaveStage(said.Get<Role>(0), default)),
        ("PERSON runs off to EXIT", static said => new LeaveStage(said.Get<Role>(0), said.Get<Exit>(1), MoveActor.Run)),
        ("PERSON runs off", static said => new LeaveStage(said.Get<Role>(0), default, MoveActor.Run)),
        ("PERSON is too near to the telephone", static said => new BeOnTelephone(One(said), IsTooNear: true)),
        ("PERSON is on the telephone", static said => new BeOnTelephone(One(said), IsTooNear: false)),
        ("PERSON is gone", static said => new DestroyActor(said.Get<Role>(0))),
        ("PERSON stays afterwards", static said => new StayAfterwards(One(said))),

        ("PERSON turns to PERSON", static said => new TurnToActor(said.Get<Role>(0), said.Get<Role>(1))),
        ("PERSON turns round", static said => new SetFaceDirection(said.Get<Role>(0), null)),
        ("PERSON at SPOT, looks SIDE", static said => new SpawnActor(One(said), said.Get<Spot>(1), Side(said, 2))),
        ("PERSON looks SIDE", static said => new SetFaceDirection(said.Get<Role>(0), Side(said, 1))),

        ("PERSON sits at a table", static said => new SetPosture(said.Get<Role>(0), Posture.SitTable)),
        ("PERSON sits sideways", static said => new SetPosture(said.Get<Role>(0), Posture.SitSide)),
        ("PERSON sits", static said => new SetPosture(said.Get<Role>(0), Posture.SitFront)),
        ("PERSON sleeps", static said => new SetPosture(said.Get<Role>(0), Posture.Sleep)),
        ("PERSON gets up", static said => new SetPosture(said.Get<Role>(0), Posture.Stand)),
        ("PERSON is busy for 1.5", static said => new BeBusy(said.Get<Role>(0), said.Get<float>(1))),
        ("PERSON does MOVE", static said => new PlayClip(said.Get<Role>(0), said[1])),
        ("PERSON shuts both eyes", static said => new SetExpression(said.Get<Role>(0), Face.Tidur)),
        ("PERSON opens both eyes", static said => new SetExpression(said.Get<Role>(0), Face.Normal)),
        ("PERSON feels FACE", static said => new SetExpression(said.Get<Role>(0), Feeling(said))),
        ("PERSON wants to talk", static said => new ShowEmoticon(said.Get<Role>(0))),
        ("PERSON wears LOOK", static said => new SetLook(said.Get<Role>(0), said[1])),
        ("PERSON is called NAME", static said => new SetName(said.Get<Role>(0), said[1])),

        ("PERSON at SPOT", static said => new SpawnActor(One(said), said.Get<Spot>(1))), // last: "at" matches nearly anything
    ];

    /// <summary>Rejects <c>everybody</c>, where several actors would be in the same position.</summary>
    private static Role One(Said said)
    {
        // Part 0 is read whatever the sentence, so this only suits sentences that begin with
        // PERSON.
        var who = said.Get<Role>(0);
        // Thrown while the script is read, before a node exists. Coming on stage, being spawned,
        // telephoning and staying afterwards pass through here; sentences that read the Role
        // directly, such as "PERSON walks to SPOT", let everybody through.
        return who.IsEverybody ? throw new FormatException("name each of them, one by one") : who;
    }

    /// <summary>
    /// Needs the number as part 1 and the side as part 2, as in both sentences with steps. "PERSON
    /// runs 3 steps left" gives a SpotAside of 3 and FaceDirection.Left, and the caller adds the
    /// running.
    /// </summary>
    private static SpotAside Aside(Said said) => new(said.Get<int>(1), Side(said, 2));

    /// <summary>
    /// The caller says which part holds the side, because it moves with the sentence: 1 in "PERSON
    /// looks SIDE", but 2 in "PERSON at SPOT, looks SIDE". The comparison is exact, so "Left" with
    /// a capital is refused like any other word.
    /// </summary>
    private static FaceDirection Side(Said said, int part) => said[part] switch
    {
        "left" => FaceDirection.Left,
        "right" => FaceDirection.Right,
        _ => throw new FormatException($"\"{said[part]}\" is neither left nor right"),
    };

    /// <summary>
    /// The list is asked before the enum, because Enum.Parse alone would also take numbers and
    /// faces that are not meant as feelings. The list is compared exactly, so "senang" passes and
    /// "Senang" does not; ignoreCase only lets the lower-case word find a member written with a
    /// capital.
    /// </summary>
    private static Face Feeling(Said said) => s_feelings.Contains(said[1])
        ? Enum.Parse<Face>(said[1], ignoreCase: true)
        : throw new FormatException($"\"{said[1]}\" is no face. There are {string.Join(", ", s_feelings)}");
}
