namespace actor;

/// <summary>Shows Eni the goose in the world: she stands or waddles.</summary>
public sealed class GooseFigure : Component, IFigure
{
    private const double StepSeconds = 0.16;

    private readonly Sprite _sprite = new();
    private Picture[] _steps = [];
    private Picture? _standing;

    public bool IsWalking { get; set; }
    public bool LooksRight { get => _sprite.IsMirrored; set => _sprite.IsMirrored = value; }

    protected override void OnCreate()
    {
        _standing = Stage.Pictures.Get("places/outdoor/eni-stand");
        _steps = [Stage.Pictures.Get("places/outdoor/eni-walk-1"), Stage.Pictures.Get("places/outdoor/eni-walk-2")];
        Object.Add(_sprite);
    }

    protected override void OnUpdate() =>
        _sprite.Picture = IsWalking ? _steps[(int)(Stage.Now / StepSeconds) % _steps.Length] : _standing;
}
