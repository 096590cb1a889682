using System.Numerics;

namespace actor;

/// <summary>
/// Positions the parts of a <see cref="PaperDoll"/>. When another animation begins, parts that were visible before move smoothly
/// to their new positions. New parts appear at once.
/// </summary>
internal sealed class PaperDollAnimator(Figure figure)
{
    private const float TransitionSeconds = 0.13f;

    // Distance from the center of a straight arm to the hand, in drawing units.
    private const float HandDistance = 9;

    private static readonly BodyPart[] s_parts = Enum.GetValues<BodyPart>();

    // Props with letters or symbols, which are never mirrored.
    private static readonly HashSet<string> s_symbols = ["nada", "zzz", "centang"];

    private readonly Limb[] _limbs = [.. s_parts.Select(static _ => new Limb())];

    // Position and angle of each visible part, now and when the current transition began: see PoseFrame.Parts.
    private readonly Vector3?[] _placements = new Vector3?[s_parts.Length];
    private readonly Vector3?[] _startPlacements = new Vector3?[s_parts.Length];

    // Progress of the transition, from 0 to 1.
    private float _transition = 1;

    // Frame whose limbs are in the figure. Null if they have to be replaced.
    private PoseFrame? _shownFrame;

    public required PaperDoll Doll
    {
        get;
        set
        {
            field = value;
            _shownFrame = null;
        }
    }

    public Face Face
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            _shownFrame = null;
        }
    }

    /// <summary>
    /// Position of the hand of the straight front arm, in world units. Keeps its last value while that arm is hidden.
    /// </summary>
    public Vector2 HandPosition
    {
        get
        {
            Limb arm = _limbs[(int)BodyPart.FrontArm];
            (float sine, float cosine) = MathF.SinCos(float.DegreesToRadians(arm.Angle));
            return arm.Position + new Vector2(sine, -cosine) * HandDistance / WorldDrawable.DrawingUnits;
        }
    }

    /// <summary>Whether all pictures of a frame are ready. Starts drawing those that aren't.</summary>
    public bool CanShow(PoseFrame poseFrame, PaperDoll doll)
    {
        bool canShow = true;
        foreach (BodyPart part in poseFrame.Parts.Keys)
        {
            foreach (Picture picture in doll[poseFrame, part, poseFrame.Face]) canShow &= figure.CanShow(picture);
        }
        return canShow;
    }

    /// <summary>Begins the transition to another animation.</summary>
    public void BeginTransition()
    {
        _placements.CopyTo(_startPlacements, 0);
        _transition = 0;
    }

    /// <summary>
    /// Positions all parts between two frames, with a <paramref name="progress"/> from 0 to 1. Breathing lifts the head and arms by
    /// <paramref name="breath"/>, in drawing units. Call this once in each frame of the game: it also advances the transition.
    /// </summary>
    public void Interpolate(PoseFrame from, PoseFrame to, float progress, float breath)
    {
        if (to != _shownFrame) RebuildLimbs(to);
        _transition = Math.Min(1, _transition + figure.Stage.DeltaSeconds / TransitionSeconds);
        foreach ((BodyPart part, float[] target) in to.Parts)
        {
            var placement = new Vector3(target);
            if (from != to && from.Find(part) is { } previous) placement = Vector3.Lerp(previous, placement, progress);
            if (MovesWithBreath(part)) placement.Y += breath;
            if (_transition < 1 && _startPlacements[(int)part] is { } startPlacement)
            {
                placement = Vector3.Lerp(startPlacement, placement, _transition);
            }
            _placements[(int)part] = placement;
            _limbs[(int)part].Position = new Vector2(placement.X, placement.Y) / WorldDrawable.DrawingUnits;
            _limbs[(int)part].Angle = placement.Z;
        }
    }

    /// <summary>Whether breathing lifts the part: the arms, the head and all that is in front of the body.</summary>
    private static bool MovesWithBreath(BodyPart part) =>
        part is BodyPart.BackArm or BodyPart.BackArmBent or BodyPart.BackArmRaised or > BodyPart.Body;

    private void RebuildLimbs(PoseFrame poseFrame)
    {
        _shownFrame = poseFrame;
        figure.Limbs.Clear();
        foreach (BodyPart part in s_parts)
        {
            if (!poseFrame.Parts.ContainsKey(part))
            {
                _placements[(int)part] = null;
                continue;
            }
            bool isSymbol = poseFrame.Things.TryGetValue(part, out string? prop) && s_symbols.Contains(prop);
            Limb limb = _limbs[(int)part];
            limb.Pictures = Doll[poseFrame, part, Face];
            limb.IsMirrored = part == BodyPart.HeadTurned || (isSymbol && figure.IsMirrored);
            figure.Limbs.Add(limb);
        }
    }
}
