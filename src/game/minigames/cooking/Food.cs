using System.Numerics;

namespace minigame;

/// <summary>What is in a pan: hot oil, and a heap of pieces of all that she has dropped into it.</summary>
public sealed class Food : Prop
{
    private const int Count = 44;
    private const float BitScale = 1.25f;
    private const int Looks = 3;

    // Where the heap lies in the drawing of the pan.
    private static readonly Vector2 s_middle = new(0, -130), s_reach = new(184, 25);
    private const float HeapHeight = 44;

    // After this turn the next piece always finds room.
    private const float TurnBetween = 2.4f;

    // With this step each thing lies all over the pan, however many there are.
    private const float MixStep = 0.1623f;

    private readonly Bit[] _bits;

    /// <param name="pictures">Where it has the oil from.</param>
    /// <param name="things">What each thing looks like in a pan: pieces side by side.</param>
    /// <param name="scale">How large the pan is.</param>
    public Food(PictureStore pictures, IReadOnlyList<Picture?> things, float scale)
        : base(pictures.Get("minigames/cooking/oil"), scale: scale)
    {
        _bits = [.. Enumerable.Range(0, Count).Select(number => new Bit(things, number, scale)).OrderBy(static bit => bit.Y)];
        _bits[0].Prepare(_bits.Select(static bit => bit.Piece).OfType<Piece>()); // in the size that all bits have
        Children = _bits;
    }

    /// <summary>This thing is in the pan now, and the heap grows.</summary>
    /// <param name="thing">Its number.</param>
    /// <param name="share">How much of the dish is in the pan now.</param>
    public void Add(int thing, float share)
    {
        foreach (Bit bit in _bits)
        {
            bit.IsVisible |= bit.Thing == thing;
            bit.Shift = new Vector2(0, -bit.Lift * share * share);
        }
    }

    private sealed class Bit : Prop
    {
        private readonly float _size;

        public Bit(IReadOnlyList<Picture?> things, int number, float scale) : base(null, scale: BitScale * scale)
        {
            _size = BitScale * scale;
            Thing = (int)(number * MixStep % 1 * things.Count);
            Piece = LookOf(things[Thing], number / 5 % Looks);
            float turn = number * TurnBetween, way = MathF.Sqrt((number + 0.6f) / Count);
            Vector2 place = (s_middle + s_reach * way * new Vector2(MathF.Cos(turn), MathF.Sin(turn))) * scale;
            (X, Y) = (place.X, place.Y);
            Lift = HeapHeight * (1 - way) * scale;
            Angle = number * 37 % 80 - 40; // no two neighbours lie alike
            IsVisible = false;
        }

        public int Thing { get; }

        /// <summary>How far it is lifted when the pan is full.</summary>
        public float Lift { get; }

        protected override void Paint(in Brush brush)
        {
            if (Piece is not null) base.Paint(brush.Moved(-Piece.Picture.Bounds.Middle * _size));
        }

        private static Piece? LookOf(Picture? thing, int look)
        {
            if (thing is null) return null;

            float width = thing.Bounds.Width / Looks;
            return thing.Part(thing.Bounds with { X = thing.Bounds.X + look * width, Width = width });
        }
    }
}
