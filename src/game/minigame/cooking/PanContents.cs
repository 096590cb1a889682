using System.Numerics;

namespace minigame;

/// <summary>Contents of a pan: hot oil, and a heap of pieces of all ingredients dropped so far.</summary>
public sealed class PanContents : Prop
{
    private const int PieceCount = 44;
    private const float PieceScale = 1.25f;
    private const int PiecesPerPicture = 3;

    // Center and radii of the heap in the picture of the pan.
    private static readonly Vector2 s_heapCenter = new(0, -130), s_heapRadii = new(184, 25);
    private const float HeapHeight = 44;

    // In radians. Spreads the pieces evenly over the heap.
    private const float GoldenAngle = 2.4f;

    // Step for assigning the ingredients to pieces. It spreads each ingredient over the whole pan, however many there are.
    private const float MixStep = 0.1623f;

    private readonly FoodPiece[] _foodPieces;

    /// <summary>
    /// Creates the contents, at first only oil. For each ingredient there is a picture with three pieces side by side, or null.
    /// </summary>
    public PanContents(PictureStore pictures, IReadOnlyList<Picture?> ingredientPictures, float scale)
        : base(pictures.Get("minigames/cooking/oil"), scale: scale)
    {
        _foodPieces = [.. Enumerable.Range(0, PieceCount).Select(index => new FoodPiece(ingredientPictures, index, scale))
            .OrderBy(static foodPiece => foodPiece.Y)];
        // Renders all pictures in advance. Any piece can do it, since all have the same scale.
        _foodPieces[0].Prepare(_foodPieces.Select(static foodPiece => foodPiece.Source).OfType<UIPicture>());
        Children = _foodPieces;
    }

    /// <summary>Shows the pieces of an ingredient, and raises the heap.</summary>
    /// <param name="ingredientIndex">Index of the ingredient.</param>
    /// <param name="fillLevel">Fraction of the ingredients that are in the pan, from 0 to 1.</param>
    public void Add(int ingredientIndex, float fillLevel)
    {
        foreach (FoodPiece foodPiece in _foodPieces)
        {
            foodPiece.IsVisible |= foodPiece.IngredientIndex == ingredientIndex;
            foodPiece.Shift = new Vector2(0, -foodPiece.MaxRise * fillLevel * fillLevel);
        }
    }

    private sealed class FoodPiece : Prop
    {
        public FoodPiece(IReadOnlyList<Picture?> ingredientPictures, int index, float scale) : base(null, scale: PieceScale * scale)
        {
            IngredientIndex = (int)(index * MixStep % 1 * ingredientPictures.Count);
            // About every sixth piece is of the same ingredient. With `index % 3`, these would all look the same.
            Source = GetPiecePicture(ingredientPictures[IngredientIndex], index / 5 % PiecesPerPicture);
            float angle = index * GoldenAngle;
            float distance = MathF.Sqrt((index + 0.6f) / PieceCount); // from the center, as a fraction of the radius
            Vector2 offset = s_heapRadii * distance * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            Vector2 position = (s_heapCenter + offset) * scale;
            X = position.X;
            Y = position.Y;
            MaxRise = HeapHeight * (1 - distance) * scale;
            Angle = index * 37 % 80 - 40; // neighbours get different angles
            IsVisible = false;
        }

        public int IngredientIndex { get; }

        /// <summary>How far the piece is raised when the pan is full.</summary>
        public float MaxRise { get; }

        protected override void Paint(in DrawContext context)
        {
            if (Source is not null) base.Paint(context.Moved(-Source.Picture.Bounds.Center * BasicScale));
        }

        private static UIPicture? GetPiecePicture(Picture? picture, int index)
        {
            if (picture is null) return null;

            float width = picture.Bounds.Width / PiecesPerPicture;
            return picture.Crop(picture.Bounds with { X = picture.Bounds.X + index * width, Width = width });
        }
    }
}
