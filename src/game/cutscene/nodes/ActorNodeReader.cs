/*
 * Maps sentences of a cutscene script to the steps that move actors, handle props and direct the
 * camera. Each entry of the table pairs an example sentence with a function, which runs once a
 * sentence has matched and builds the node from its arguments. The functions fetch arguments by
 * position and pass the less simple ones, such as a side or a face, to the private readers below.
 * Those throw a FormatException with a text for the author, so a wrong word produces no node.
 * Nothing is played here and no state is kept: the nodes act only when a playback runs them.
 */
using actor;
using rules;

namespace cutscene;

/// <summary>
/// Sentences for steps with actors, props and the camera. The first sentence that matches is used.
/// Numbers and words in capitals stand for arguments.
/// </summary>
internal static class ActorNodeReader
{
    /// <summary>
    /// Words that may follow "feels", in lower case. Each must equal the name of a Face member
    /// except for case, since ReadFace parses it as one. A new member of Face stays unavailable to
    /// authors until its word is added here. The error message lists the words in this order.
    /// </summary>
    private static readonly string[] s_faces = ["senang", "sedih", "marah", "malu", "kaget"];

    /// <summary>
    /// Arguments are counted from 0 in the order of the example, and numbers count too: in "there
    /// are 12 PROP from SPOT to SPOT" the 12 is part 0, the prop part 1 and the spots parts 2 and
    /// 3. Rewording an example can therefore shift the indexes in its function. Put a longer
    /// sentence before a shorter one that could also match it, as "PERSON comes from EXIT to SPOT"
    /// stands before "PERSON comes from EXIT". Sentences without an exit pass the default Exit.
    /// Only an ActorNode can be wrapped in Backwards, so ComeOnStage cannot.
    /// </summary>
    public static (string Example, Func<SentenceArguments, CutsceneNode> Read)[] Sentences { get; } =
    [
        ("camera on PERSON", static args => new CameraFollowTo(args.Get<Role>(0))),
        ("camera goes to SPOT", static args => new CameraTravel(args.Get<Spot>(0))),

        ("there is PROP at every PICTURE", static args => new CoverObjects(args.Get<StageProp>(0), args.Get<Picture>(1))),
        ("there are 12 PROP from SPOT to SPOT", static args =>
            new SpawnRow(args.Get<int>(0), args.Get<StageProp>(1), args.Get<Spot>(2), args.Get<Spot>(3))),
        ("there is PROP at SPOT", static args => new SpawnObject(args.Get<StageProp>(0), args.Get<Spot>(1))),
        ("PERSON gives PROP to PERSON", static args => new GiveProp(args.Get<Role>(0), args.Get<StageProp>(1), args.Get<Role>(2))),
        ("PERSON passes PROP to PERSON", static args =>
            new GiveProp(args.Get<Role>(0), args.Get<StageProp>(1), args.Get<Role>(2)) { IsKept = true }),
        ("PERSON drops PROP at SPOT", static args => new DropProp(args.Get<Role>(0), args.Get<StageProp>(1), args.Get<Spot>(2))),
        ("PERSON has PROP on the head", static args => new HoldProp(args.Get<Role>(0), args.Get<StageProp>(1), Carrying.OnHead)),
        ("PERSON rides PROP to SPOT", static args => new RideProp(args.Get<Role>(0), args.Get<StageProp>(1), args.Get<Spot>(2))),
        ("PERSON races PROP to SPOT", static args =>
            new RideProp(args.Get<Role>(0), args.Get<StageProp>(1), args.Get<Spot>(2), RideProp.RaceSpeedFactor)),
        ("PERSON pushes PROP to SPOT", static args => new PushProp(args.Get<Role>(0), args.Get<StageProp>(1), args.Get<Spot>(2))),
        ("PERSON holds PROP", static args => new HoldProp(args.Get<Role>(0), args.Get<StageProp>(1), Carrying.Beside)),
        ("PERSON carries PROP", static args => new HoldProp(args.Get<Role>(0), args.Get<StageProp>(1), Carrying.InHand)),
        ("PROP passes behind PICTURE", static args => new PassBehind(args.Get<StageProp>(0), args.Get<Picture>(1))),
        ("all near SPOT is put away", static args => new HideObjectsNear(args.Get<Spot>(0))),
        ("PICTURE is put away", static args => new HideObjects(args.Get<Picture>(0))),
        ("PROP becomes PROP", static args => new ChangeProp(args.Get<StageProp>(0), args.Get<StageProp>(1))),
        ("PROP slides to SPOT", static args => new SlideProp(args.Get<StageProp>(0), args.Get<Spot>(1))),
        ("PROP appears large", static args => new ShowPropLarge(args.Get<StageProp>(0))),
        ("PROP vanishes", static args => new RemoveProp(args.Get<StageProp>(0))),

        ("PERSON comes from EXIT to SPOT", static args => new ComeOnStage(ReadSingleActor(args), args.Get<Exit>(1), args.Get<Spot>(2))),
        ("PERSON comes to SPOT", static args => new ComeOnStage(ReadSingleActor(args), default, args.Get<Spot>(1))),
        ("PERSON comes from EXIT", static args => new ComeOnStage(ReadSingleActor(args), args.Get<Exit>(1))),
        ("PERSON runs from EXIT to SPOT", static args =>
            new ComeOnStage(ReadSingleActor(args), args.Get<Exit>(1), args.Get<Spot>(2), MoveActor.RunSpeedFactor)),
        ("PERSON walks 3 steps SIDE", static args => new MoveActor(args.Get<Role>(0), ReadSpotAside(args))),
        ("PERSON runs 3 steps SIDE", static args => new MoveActor(args.Get<Role>(0), ReadSpotAside(args), MoveActor.RunSpeedFactor)),
        ("PERSON walks up to PERSON", static args => new MoveActor(args.Get<Role>(0), new SpotBeside(args.Get<Role>(1)))),
        ("PERSON runs up to PERSON", static args =>
            new MoveActor(args.Get<Role>(0), new SpotBeside(args.Get<Role>(1)), MoveActor.RunSpeedFactor)),
        ("PERSON walks to SPOT", static args => new MoveActor(args.Get<Role>(0), args.Get<Spot>(1))),
        ("PERSON runs to SPOT", static args => new MoveActor(args.Get<Role>(0), args.Get<Spot>(1), MoveActor.RunSpeedFactor)),
        ("all go round SPOT for 5.5", static args => new WalkInCircle(args.Get<Spot>(0), args.Get<float>(1))),
        ("PERSON hops to SPOT", static args => new HopActor(args.Get<Role>(0), args.Get<Spot>(1))),
        ("PERSON runs backwards to SPOT", static args =>
            new Backwards(new MoveActor(args.Get<Role>(0), args.Get<Spot>(1), MoveActor.RunSpeedFactor))),
        ("PERSON steps forward", static args => new MoveActor(args.Get<Role>(0), new SpotAhead(Steps: 2))),
        ("PERSON steps back", static args => new Backwards(new MoveActor(args.Get<Role>(0), new SpotAhead(Steps: -2)))),
        ("PERSON leaves backwards to EXIT", static args => new Backwards(new LeaveStage(args.Get<Role>(0), args.Get<Exit>(1)))),
        ("PERSON leaves to EXIT", static args => new LeaveStage(args.Get<Role>(0), args.Get<Exit>(1))),
        ("PERSON leaves", static args => new LeaveStage(args.Get<Role>(0), default)),
        ("PERSON runs off to EXIT", static args => new LeaveStage(args.Get<Role>(0), args.Get<Exit>(1), MoveActor.RunSpeedFactor)),
        ("PERSON runs off", static args => new LeaveStage(args.Get<Role>(0), default, MoveActor.RunSpeedFactor)),
        ("PERSON is too near to the telephone", static args => new JoinVideoCall(ReadSingleActor(args), IsPhoneAtEar: true)),
        ("PERSON is on the telephone", static args => new JoinVideoCall(ReadSingleActor(args), IsPhoneAtEar: false)),
        ("PERSON is gone", static args => new DestroyActor(args.Get<Role>(0))),
        ("PERSON stays afterwards", static args => new StayAfterwards(ReadSingleActor(args))),

        ("PERSON turns to PERSON", static args => new TurnToActor(args.Get<Role>(0), args.Get<Role>(1))),
        ("PERSON turns round", static args => new SetFaceDirection(args.Get<Role>(0), null)),
        ("PERSON at SPOT, looks SIDE", static args => new SpawnActor(ReadSingleActor(args), args.Get<Spot>(1), ReadDirection(args, 2))),
        ("PERSON looks SIDE", static args => new SetFaceDirection(args.Get<Role>(0), ReadDirection(args, 1))),

        ("PERSON sits at a table", static args => new SetPosture(args.Get<Role>(0), Posture.SitTable)),
        ("PERSON sits sideways", static args => new SetPosture(args.Get<Role>(0), Posture.SitSide)),
        ("PERSON sits", static args => new SetPosture(args.Get<Role>(0), Posture.SitFront)),
        ("PERSON sleeps", static args => new SetPosture(args.Get<Role>(0), Posture.Sleep)),
        ("PERSON gets up", static args => new SetPosture(args.Get<Role>(0), Posture.Stand)),
        ("PERSON is busy for 1.5", static args => new BeBusy(args.Get<Role>(0), args.Get<float>(1))),
        ("PERSON does MOVE", static args => new PlayClip(args.Get<Role>(0), args[1])),
        ("PERSON shuts both eyes", static args => new SetExpression(args.Get<Role>(0), Face.Tidur)),
        ("PERSON opens both eyes", static args => new SetExpression(args.Get<Role>(0), Face.Normal)),
        ("PERSON feels FACE", static args => new SetExpression(args.Get<Role>(0), ReadFace(args))),
        ("PERSON wants to talk", static args => new ShowEmoticon(args.Get<Role>(0))),
        ("PERSON wears LOOK", static args => new SetLook(args.Get<Role>(0), args[1])),
        ("PERSON is called NAME", static args => new SetName(args.Get<Role>(0), args[1])),

        ("PERSON at SPOT", static args => new SpawnActor(ReadSingleActor(args), args.Get<Spot>(1))), // last: "at" matches nearly anything
    ];

    /// <summary>Rejects <c>everybody</c>, where several actors would be in the same position.</summary>
    private static Role ReadSingleActor(SentenceArguments args)
    {
        // Reads part 0, so a sentence that uses this must begin with its PERSON. It serves steps
        // that put one actor in a position, such as SpawnActor, whose Role.Enter yields a single
        // pawn or none. Steps that loop over all pawns of a role, such as MoveActor, read the role
        // directly and so accept "everybody".
        var role = args.Get<Role>(0);
        return role.IsEverybody ? throw new FormatException("\"everybody\" cannot be used here. Write one line for each actor") : role;
    }

    /// <summary>
    /// Expects the number as part 1 and the side as part 2, after the person, whom the caller
    /// reads. For "PERSON walks 3 steps SIDE" with "left" as the side, the result is SpotAside(3,
    /// Left).
    /// </summary>
    private static SpotAside ReadSpotAside(SentenceArguments args) => new(args.Get<int>(1), ReadDirection(args, 2));

    /// <summary>
    /// The caller gives the position because it differs: the side is part 1 in "PERSON looks SIDE"
    /// but part 2 in "PERSON at SPOT, looks SIDE". The comparison is case-sensitive, so "Left" is
    /// rejected. In SpawnActor the result takes precedence over the direction that comes with the
    /// spot.
    /// </summary>
    private static FaceDirection ReadDirection(SentenceArguments args, int part) => args[part] switch
    {
        "left" => FaceDirection.Left,
        "right" => FaceDirection.Right,
        _ => throw new FormatException($"\"{args[part]}\" is neither left nor right"),
    };

    /// <summary>
    /// The list is checked before parsing because Enum.Parse alone would accept too much: numbers
    /// such as "3", and names such as "tidur", which has its own sentence about shutting both eyes.
    /// It would also report an unknown word with an ArgumentException instead of the list of valid
    /// faces. The check is case-sensitive, so "Senang" fails although the parse ignores case; that
    /// only lets "senang" match a capitalised member.
    /// </summary>
    private static Face ReadFace(SentenceArguments args) => s_faces.Contains(args[1])
        ? Enum.Parse<Face>(args[1], ignoreCase: true)
        : throw new FormatException($"\"{args[1]}\" is no face. There are {string.Join(", ", s_faces)}");
}
