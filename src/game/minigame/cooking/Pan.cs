using System.Numerics;

namespace minigame;

/// <summary>A pan on its flame, which fills with the ingredients.</summary>
internal sealed class Pan : Prop
{
    private const float FlameY = 26;
    private const float SteamY = -150;
    private const float FlySeconds = 0.5f;
    private const float FlyHeight = 90;
    private const float FallSeconds = 0.8f;
    private const float TipSeconds = 0.3f;
    private const float TipAngle = 5;
    private const float TipHeight = 14;

    private readonly Food _food;
    private readonly Prop _tipping;
    private readonly Toss _toss;
    private readonly Toss _missed;
    private readonly float _outwards;

    /// <param name="pictures">Source of the pictures.</param>
    /// <param name="things">Pictures of the ingredients in a pan.</param>
    /// <param name="place">Center of the pan's bottom.</param>
    /// <param name="scale">Scale of the pan.</param>
    /// <param name="isMirrored">Whether the handle points to the right.</param>
    public Pan(PictureStore pictures, IReadOnlyList<Picture?> things, Vector2 place, float scale, bool isMirrored = false)
        : base(null, place.X, place.Y)
    {
        UIPicture Part(string name) => pictures.Get("minigames/cooking/" + name);
        _outwards = isMirrored ? -1 : 1;
        _food = new Food(pictures, things, scale);
        _toss = new Toss(1.5f * scale);
        _missed = new Toss(1.7f * scale);
        _tipping = new Prop(null)
        {
            Children =
            [
                new Prop(Part("pan-back"), scale: scale) { Scale = new Vector2(_outwards, 1) },
                _food,
                _toss,
                new Steam([Part("steam-1"), Part("steam-2"), Part("steam-3")], SteamY * scale, scale),
                new Prop(Part("pan-front"), scale: scale),
            ],
        };
        Children = [new Flame([Part("flame-1"), Part("flame-2")], FlameY, scale), _tipping, _missed];
    }

    /// <summary>Lets an ingredient fly into the pan.</summary>
    /// <param name="thing">Icon of the ingredient.</param>
    /// <param name="number">Index of the ingredient.</param>
    /// <param name="from">Start position on the screen.</param>
    /// <param name="share">Fraction of the ingredients that are in the pan, from 0 to 1.</param>
    public void Catch(UIPicture thing, int number, Vector2 from, float share) =>
        _toss.Fly(thing, from - new Vector2(X, Y), new Vector2(0, SteamY), FlyHeight, FlySeconds, onLanded: () =>
        {
            _food.Add(number, share);
            Canvas?.Stage.Tweens.Run(0, 1, TipSeconds, Tip);
        });

    /// <summary>Lets an ingredient fly past the pan.</summary>
    public void Miss(UIPicture thing, Vector2 from)
    {
        Vector2 start = from - new Vector2(X, Y);
        _missed.Fly(thing, start, new Vector2(start.X + 500 * _outwards, 400), 220, FallSeconds);
    }

    private void Tip(float share)
    {
        float wave = MathF.Sin(share * MathF.PI);
        _tipping.Angle = -TipAngle * wave * _outwards;
        _tipping.Shift = new Vector2(0, -TipHeight * wave);
    }

    private sealed class Flame(UIPicture[] looks, float y, float scale) : Prop(looks[0], y: y, scale: scale)
    {
        private const double LookSeconds = 0.12;

        protected override void Paint(in DrawContext context)
        {
            Source = looks[(int)(context.Now / LookSeconds) % looks.Length];
            base.Paint(context);
        }
    }

    /// <summary>Clouds of steam, side by side, that rise and fade in turn.</summary>
    private sealed class Steam(UIPicture[] looks, float y, float scale) : Prop(null, y: y, scale: scale)
    {
        private const double Seconds = 2.1;
        private const float RiseLength = 60;
        private const float Gap = 95;

        private readonly float _size = scale;

        protected override void Paint(in DrawContext context)
        {
            for (int i = 0; i < looks.Length; i++)
            {
                float share = (float)((context.Now / Seconds + i / (double)looks.Length) % 1);
                Source = looks[i];
                base.Paint(context.Faded(MathF.Sin(share * MathF.PI)).Moved(new Vector2((i - 1) * Gap, -RiseLength * share) * _size));
            }
        }
    }
}
