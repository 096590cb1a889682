using System.Numerics;

namespace actor;

/// <summary>
/// Puts the parts of a <see cref="PaperDoll"/> where somebody's limbs are now. When he begins something else, each part that
/// was seen before glides to its new place; one that is new is there at once.
/// </summary>
internal sealed class Puppet(Figure figure)
{
    private const float GlideSeconds = 0.13f;

    // From the middle of a straight arm, in drawing units.
    private const float HandDistance = 9;

    private static readonly BodyPart[] s_parts = Enum.GetValues<BodyPart>();

    // Nobody could read these the wrong way round.
    private static readonly HashSet<string> s_signs = ["nada", "zzz", "centang"];

    private readonly Limb[] _limbs = [.. s_parts.Select(static _ => new Limb())];
    private readonly Vector3?[] _places = new Vector3?[s_parts.Length];
    private readonly Vector3?[] _before = new Vector3?[s_parts.Length];
    private Stance? _shown;
    private float _glide = 1;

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

    /// <summary>Where the hand of his straight front arm is, or was last, in the units of the world.</summary>
    public Vector2 Hand
    {
        get
        {
            Limb arm = _limbs[(int)BodyPart.FrontArm];
            (float sine, float cosine) = MathF.SinCos(float.DegreesToRadians(arm.Angle));
            return arm.Position + new Vector2(sine, -cosine) * HandDistance / Thing.DrawingUnits;
        }
    }

    /// <summary>Whether all that is seen in a stance would be there at once. If not, it is being drawn.</summary>
    public bool CanShow(Stance stance, PaperDoll doll)
    {
        bool canShow = true;
        foreach (BodyPart part in stance.Parts.Keys)
        {
            foreach (Picture picture in doll[stance, part, stance.Face]) canShow &= figure.CanShow(picture);
        }
        return canShow;
    }

    /// <summary>From now on he does something else.</summary>
    public void Glide()
    {
        _places.CopyTo(_before, 0);
        _glide = 0;
    }

    /// <summary>He is on his way from one stance to the next.</summary>
    /// <param name="from">Where he comes from.</param>
    /// <param name="to">Where he will be.</param>
    /// <param name="share">How far he has got.</param>
    /// <param name="breath">How many drawing units his head and arms are lifted by it.</param>
    public void Hold(Stance from, Stance to, float share, float breath)
    {
        if (to != _shown) Arrange(to);
        _glide = Math.Min(1, _glide + figure.Stage.DeltaSeconds / GlideSeconds);
        foreach ((BodyPart part, float[] goal) in to.Parts)
        {
            var place = new Vector3(goal);
            if (from != to && from.Find(part) is { } start) place = Vector3.Lerp(start, place, share);
            if (part is BodyPart.BackArm or BodyPart.BackArmBent or BodyPart.BackArmRaised or > BodyPart.Body) place.Y += breath;
            if (_glide < 1 && _before[(int)part] is { } before) place = Vector3.Lerp(before, place, _glide);
            _places[(int)part] = place;
            _limbs[(int)part].Position = new Vector2(place.X, place.Y) / Thing.DrawingUnits;
            _limbs[(int)part].Angle = place.Z;
        }
    }

    private void Arrange(Stance stance)
    {
        _shown = stance;
        figure.Limbs.Clear();
        foreach (BodyPart part in s_parts)
        {
            if (!stance.Parts.ContainsKey(part))
            {
                _places[(int)part] = null;
                continue;
            }
            bool isSign = stance.Things.TryGetValue(part, out string? thing) && s_signs.Contains(thing);
            Limb limb = _limbs[(int)part];
            limb.Pictures = Doll[stance, part, Face];
            limb.IsMirrored = part == BodyPart.HeadTurned || (isSign && figure.IsMirrored);
            figure.Limbs.Add(limb);
        }
    }
}
