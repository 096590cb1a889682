using System.Numerics;

namespace minigame;

/// <summary>Picture of a pan on its flame, which fills with the ingredients.</summary>
internal sealed class PanView : Prop
{
    private const float FlameY = 26;

    // Center of the opening, into which the ingredients fly, and from which steam rises.
    private const float OpeningY = -150;

    // Flight of an ingredient into the pan.
    private const float FlySeconds = 0.5f, FlyHeight = 90;

    // Flight of a missed ingredient, which ends below the screen.
    private const float FallSeconds = 0.8f, FallHeight = 220, FallDistance = 500, FloorY = 400;

    // The pan tilts and hops when an ingredient lands in it.
    private const float TiltSeconds = 0.3f, TiltAngle = 5, HopHeight = 14;

    private readonly PanContents _contents;
    private readonly Prop _tiltingPart;
    private readonly ThrownPicture _caughtIngredient;
    private readonly ThrownPicture _missedIngredient;
    private readonly float _direction;
    private readonly Vector2 _opening;

    /// <summary>Creates a pan whose bottom is centered at this position. If it is mirrored, its handle points to the right.</summary>
    public PanView(
        PictureStore pictures, IReadOnlyList<Picture?> ingredientPictures, Vector2 position, float scale, bool isMirrored = false)
        : base(null, position.X, position.Y)
    {
        _direction = isMirrored ? -1 : 1;
        _opening = new Vector2(0, OpeningY * scale);
        _contents = new PanContents(pictures, ingredientPictures, scale);
        _caughtIngredient = new ThrownPicture(1.5f * scale);
        _missedIngredient = new ThrownPicture(1.7f * scale);
        _tiltingPart = new Prop(null)
        {
            Children =
            [
                new Prop(GetPicture("pan-back"), scale: scale) { Scale = new Vector2(_direction, 1) },
                _contents,
                _caughtIngredient,
                new Steam([GetPicture("steam-1"), GetPicture("steam-2"), GetPicture("steam-3")], _opening.Y, scale),
                new Prop(GetPicture("pan-front"), scale: scale),
            ],
        };
        Children = [new Flame([GetPicture("flame-1"), GetPicture("flame-2")], FlameY, scale), _tiltingPart, _missedIngredient];

        UIPicture GetPicture(string name) => pictures.Get($"minigames/cooking/{name}");
    }

    /// <summary>Lets an ingredient fly into the pan.</summary>
    /// <param name="icon">Icon of the ingredient.</param>
    /// <param name="index">Index of the ingredient.</param>
    /// <param name="from">Start position on the screen.</param>
    /// <param name="fillLevel">Fraction of the ingredients that are in the pan, from 0 to 1.</param>
    public void ThrowIn(UIPicture icon, int index, Vector2 from, float fillLevel) =>
        _caughtIngredient.Fly(icon, from - new Vector2(X, Y), _opening, FlyHeight, FlySeconds, onLanded: () =>
        {
            _contents.Add(index, fillLevel);
            Canvas?.Stage.Tweens.Run(0, 1, TiltSeconds, Tilt);
        });

    /// <summary>Lets an ingredient fly past the pan.</summary>
    public void ThrowPast(UIPicture icon, Vector2 from)
    {
        Vector2 start = from - new Vector2(X, Y);
        var floor = new Vector2(start.X + FallDistance * _direction, FloorY);
        _missedIngredient.Fly(icon, start, floor, FallHeight, FallSeconds);
    }

    private void Tilt(float progress)
    {
        float wave = MathF.Sin(progress * MathF.PI);
        _tiltingPart.Angle = -TiltAngle * wave * _direction;
        _tiltingPart.Shift = new Vector2(0, -HopHeight * wave);
    }

    private sealed class Flame(UIPicture[] frames, float y, float scale) : Prop(frames[0], y: y, scale: scale)
    {
        private const double FrameSeconds = 0.12;

        protected override void Paint(in DrawContext context)
        {
            Source = frames[(int)(context.Now / FrameSeconds) % frames.Length];
            base.Paint(context);
        }
    }

    /// <summary>Clouds of steam, side by side, that rise and fade in turn.</summary>
    private sealed class Steam(UIPicture[] clouds, float y, float scale) : Prop(null, y: y, scale: scale)
    {
        private const double CycleSeconds = 2.1;
        private const float RiseLength = 60;
        private const float CloudDistance = 95;

        protected override void Paint(in DrawContext context)
        {
            for (int i = 0; i < clouds.Length; i++)
            {
                float progress = (float)((context.Now / CycleSeconds + i / (double)clouds.Length) % 1);
                Source = clouds[i];
                float x = (i - (clouds.Length - 1) / 2f) * CloudDistance;
                base.Paint(context.Faded(MathF.Sin(progress * MathF.PI)).Moved(new Vector2(x, -RiseLength * progress) * BasicScale));
            }
        }
    }
}
