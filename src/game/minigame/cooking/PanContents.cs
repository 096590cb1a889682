using System.Numerics;

namespace minigame;

/// <summary>Contents of a pan: hot oil, and a heap of pieces of all ingredients dropped so far.</summary>
public sealed class Food : Prop
{
    private const int Count = 44;
    private const float BitScale = 1.25f;
    private const int Looks = 3;

    // Center and radii of the heap in the picture of the pan.
    private static readonly Vector2 s_middle = new(0, -130), s_reach = new(184, 25);
    private const float HeapHeight = 44;

    // In radians. Spreads the pieces evenly over the heap.
    private const float GoldenAngle = 2.4f;

    // Step for assigning the ingredients to pieces. It spreads each ingredient over the whole pan, however many there are.
    private const float MixStep = 0.1623f;

    private readonly Bit[] _bits;

    /// <param name="pictures">Source of the pictures.</param>
    /// <param name="things">For each ingredient, a picture with three pieces side by side, or null.</param>
    /// <param name="scale">Scale of the pan.</param>
    public Food(PictureStore pictures, IReadOnlyList<Picture?> things, float scale)
        : base(pictures.Get("minigames/cooking/oil"), scale: scale)
    {
        _bits = [.. Enumerable.Range(0, Count).Select(number => new Bit(things, number, scale)).OrderBy(static bit => bit.Y)];
        _bits[0].Prepare(_bits.Select(static bit => bit.Source).OfType<UIPicture>()); // all pieces have the same size
        Children = _bits;
    }

    /// <summary>Shows the pieces of an ingredient, and raises the heap.</summary>
    /// <param name="thing">Index of the ingredient.</param>
    /// <param name="share">Fraction of the ingredients that are in the pan, from 0 to 1.</param>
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
            Source = LookOf(things[Thing], number / 5 % Looks);
            float turn = number * GoldenAngle, way = MathF.Sqrt((number + 0.6f) / Count);
            Vector2 place = (s_middle + s_reach * way * new Vector2(MathF.Cos(turn), MathF.Sin(turn))) * scale;
            (X, Y) = (place.X, place.Y);
            Lift = HeapHeight * (1 - way) * scale;
            Angle = number * 37 % 80 - 40; // neighbours get different angles
            IsVisible = false;
        }

        public int Thing { get; }

        /// <summary>How far the piece is raised when the pan is full.</summary>
        public float Lift { get; }

        protected override void Paint(in DrawContext context)
        {
            if (Source is not null) base.Paint(context.Moved(-Source.Picture.Bounds.Middle * _size));
        }

        private static UIPicture? LookOf(Picture? thing, int look)
        {
            if (thing is null) return null;

            float width = thing.Bounds.Width / Looks;
            return thing.Part(thing.Bounds with { X = thing.Bounds.X + look * width, Width = width });
        }
    }
}
