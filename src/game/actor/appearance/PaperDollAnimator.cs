using System.Numerics;

namespace actor;

/// <summary>
/// Positions the parts of a <see cref="PaperDoll"/>. When another animation begins, parts that were visible before move smoothly
/// to their new positions. New parts appear at once.
/// </summary>
internal sealed class PaperDollAnimator(Figure figure)
{
    private const float GlideSeconds = 0.13f;

    // Distance from the center of a straight arm to the hand, in drawing units.
    private const float HandDistance = 9;

    private static readonly BodyPart[] s_parts = Enum.GetValues<BodyPart>();

    // Props with letters or symbols, which are never mirrored.
    private static readonly HashSet<string> s_signs = ["nada", "zzz", "centang"];

    private readonly Limb[] _limbs = [.. s_parts.Select(static _ => new Limb())];
    private readonly Vector3?[] _places = new Vector3?[s_parts.Length];
    private readonly Vector3?[] _startPlaces = new Vector3?[s_parts.Length];
    private PoseFrame? _shown;
    private float _transition = 1;

    public required PaperDoll Doll
    {
        get;
        set => (field, _shown) = (value, null);
    }

    public Face Face
    {
        get;
        set
        {
            if (field != value) (field, _shown) = (value, null);
        }
    }

    /// <summary>
    /// Position of the hand of the straight front arm, in world units. Keeps its last value while that arm is hidden.
    /// </summary>
    public Vector2 Hand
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
    public void Glide()
    {
        _places.CopyTo(_startPlaces, 0);
        _transition = 0;
    }

    /// <summary>Positions all parts between two frames.</summary>
    /// <param name="from">The previous frame.</param>
    /// <param name="to">The next frame.</param>
    /// <param name="share">Progress from 0 to 1.</param>
    /// <param name="breath">Height by which breathing lifts the head and arms, in drawing units.</param>
    public void Hold(PoseFrame from, PoseFrame to, float share, float breath)
    {
        if (to != _shown) Arrange(to);
        _transition = Math.Min(1, _transition + figure.Stage.DeltaSeconds / GlideSeconds);
        foreach ((BodyPart part, float[] goal) in to.Parts)
        {
            var place = new Vector3(goal);
            if (from != to && from.Find(part) is { } start) place = Vector3.Lerp(start, place, share);
            if (part is BodyPart.BackArm or BodyPart.BackArmBent or BodyPart.BackArmRaised or > BodyPart.Body) place.Y += breath;
            if (_transition < 1 && _startPlaces[(int)part] is { } before) place = Vector3.Lerp(before, place, _transition);
            _places[(int)part] = place;
            _limbs[(int)part].Position = new Vector2(place.X, place.Y) / WorldDrawable.DrawingUnits;
            _limbs[(int)part].Angle = place.Z;
        }
    }

    private void Arrange(PoseFrame poseFrame)
    {
        _shown = poseFrame;
        figure.Limbs.Clear();
        foreach (BodyPart part in s_parts)
        {
            if (!poseFrame.Parts.ContainsKey(part))
            {
                _places[(int)part] = null;
                continue;
            }
            bool isSign = poseFrame.Things.TryGetValue(part, out string? thing) && s_signs.Contains(thing);
            Limb limb = _limbs[(int)part];
            limb.Pictures = Doll[poseFrame, part, Face];
            limb.IsMirrored = part == BodyPart.HeadTurned || (isSign && figure.IsMirrored);
            figure.Limbs.Add(limb);
        }
    }
}
