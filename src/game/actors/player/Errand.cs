using System.Numerics;
using core;
using rules;

namespace actor;

/// <summary>Something that she takes to somebody. It is no thing of her own, and lies in no bag: she has it in her hand.</summary>
public sealed record Errand
{
    public required Picture picture { get; init; }
    public required Rule[] when { get; init; }

    /// <summary>Whose umbrella it is, if it is one: she opens it when it rains.</summary>
    public ActorData? umbrellaOf { get; init; }
}

/// <summary>Shows the <see cref="Errand"/> that she is on, if she is. In a scene of her story that has its own say.</summary>
internal sealed class ErrandInHand(PlayerController her) : Component
{
    private readonly Sprite _sprite = new() { IsEnabled = false };
    private bool _isScenePlaying;

    private PersonFigure Figure => field ??= her.Object.Get<PersonFigure>()!;

    protected override void OnCreate() => Object.Add(_sprite);

    protected override void OnEnable()
    {
        GameEvents.SceneChanged += LookUp; // she may have been carried home
        LookUp();
    }

    protected override void OnDisable() => GameEvents.SceneChanged -= LookUp;

    protected override void OnUpdate()
    {
        if (GLOBAL.IsScenePlaying != _isScenePlaying) LookUp();
        if (_sprite.Picture is not { } thing) return;

        _sprite.IsEnabled = Figure is not { BorrowedUmbrella: not null, IsUnderUmbrella: true };
        Hold(thing);
    }

    private void LookUp()
    {
        _isScenePlaying = GLOBAL.IsScenePlaying;
        Errand? errand = _isScenePlaying ? null : Array.Find(GLOBAL.PlayerData.errands, static errand => errand.when.AllHold());
        (_sprite.Picture, _sprite.IsEnabled) = (errand?.picture, errand is not null);
        Figure.BorrowedUmbrella = errand?.umbrellaOf?.look;
    }

    private void Hold(Picture thing)
    {
        float scale = InHand.ScaleOf(thing);
        Vector2 middle = thing.Bounds.Middle * scale / Thing.DrawingUnits;
        Vector3 place = InHand.Below(Figure.Hand, thing.Bounds.Height * scale / Thing.DrawingUnits);
        Object.LocalScale = new Vector2(scale);
        Object.LocalPosition = new Vector3(place.X - middle.X, place.Y, 0);
        _sprite.Lift = place.Z + middle.Y;
    }
}
