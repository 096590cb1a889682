using System.Numerics;
using core;
using rules;

namespace actor;

/// <summary>
/// Shows the object that the player character takes to a villager, the <see cref="Errand"/>, in her hand. Not during cutscenes,
/// which show their own objects.
/// </summary>
internal sealed class ErrandInHand(PlayerController player) : Component
{
    private readonly Sprite _sprite = new() { IsEnabled = false };
    private bool _isScenePlaying;

    private PersonFigure Figure => field ??= player.Object.Get<PersonFigure>()!;

    protected override void OnCreate() => Object.Add(_sprite);

    protected override void OnEnable()
    {
        GameEvents.SceneChanged += UpdateErrand; // the errand may have ended
        UpdateErrand();
    }

    protected override void OnDisable() => GameEvents.SceneChanged -= UpdateErrand;

    protected override void OnUpdate()
    {
        if (GLOBAL.IsScenePlaying != _isScenePlaying) UpdateErrand();
        if (_sprite.Picture is not { } picture) return;

        bool isOpenUmbrella = Figure is { BorrowedUmbrella: not null, IsUnderUmbrella: true };
        _sprite.IsEnabled = !isOpenUmbrella; // the figure draws an open umbrella itself
        UpdatePosition(picture);
    }

    private void UpdateErrand()
    {
        _isScenePlaying = GLOBAL.IsScenePlaying;
        Errand? errand = _isScenePlaying ? null : Array.Find(GLOBAL.PlayerData.errands, static errand => errand.when.AllHold());
        _sprite.Picture = errand?.picture;
        _sprite.IsEnabled = errand is not null;
        Figure.BorrowedUmbrella = errand?.umbrellaOf?.look;
    }

    private void UpdatePosition(Picture picture)
    {
        float scale = HeldItemPosition.ScaleOf(picture);
        Vector2 center = picture.Bounds.Center * scale / WorldDrawable.DrawingUnits;
        float height = picture.Bounds.Height * scale / WorldDrawable.DrawingUnits;
        Vector3 position = HeldItemPosition.HangingFrom(Figure.HandPosition, height);
        Object.LocalScale = new Vector2(scale);
        Object.LocalPosition = new Vector3(position.X - center.X, position.Y, 0);
        _sprite.Lift = position.Z + center.Y;
    }
}
