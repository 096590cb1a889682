using item;

namespace minigame;

/// <summary>
/// The fish on the bar, and the net that she lifts by holding the button and lets sink by letting go. It moves in steps of a
/// sixtieth of a second: the same hands catch the same fish on every computer.
/// </summary>
public sealed class FishingBar
{
    private const double StepSeconds = 1 / 60.0;

    // Frames of a sixtieth, too, are never quite as long.
    private const double Hair = StepSeconds / 100;

    private readonly FishingData _rules;
    private readonly Chance _chance;
    private readonly float _timerMultiplier;
    private readonly float _smoothTime;
    private double _unspentSeconds;
    private float _fishTarget = 0.5f;
    private float _fishVelocity;
    private float _retargetTimer;
    private float _hookPosition;
    private float _hookVelocity;

    /// <param name="rules">How it all moves.</param>
    /// <param name="thing">What has bitten. The better and the bigger, the harder.</param>
    /// <param name="seed">Of the way that it swims.</param>
    public FishingBar(FishingData rules, Catch thing, int seed)
    {
        _rules = rules;
        _chance = new Chance(seed);
        float speed = rules.tierSpeed[thing.Tier - 1];
        ItemQuality quality = thing.Quality;
        _timerMultiplier = rules.TimerMultiplierOf(quality) / speed;
        _smoothTime = rules.SmoothMotionOf(quality) / speed;
    }

    /// <summary>Where the fish is: 0 at the top of the bar, 1 at its bottom.</summary>
    public float FishPosition { get; private set; } = 0.5f;

    /// <summary>Where the middle of the net is, in the same measure.</summary>
    public float HookMiddle => 1 - HookSize / 2 - _hookPosition * (1 - HookSize);

    /// <summary>How much of the bar the net covers.</summary>
    public float HookSize => _rules.hookSize / _rules.barLength;

    /// <summary>From 0, lost, to 1, caught.</summary>
    public float CatchProgress { get; private set; } = 0.5f;

    public bool IsInside => MathF.Abs(FishPosition - HookMiddle) < HookSize / 2;

    /// <summary>She still learns: no fish gets away from her.</summary>
    public bool IsPatient { get; init; }

    /// <summary>She tries what her net does: the fish keeps still meanwhile.</summary>
    public bool IsTrial { get; set; }

    public bool IsCaught => CatchProgress >= 1;
    public bool IsLost => CatchProgress <= 0;

    /// <param name="seconds">How much time has passed.</param>
    /// <param name="isHolding">Whether she has pulled meanwhile.</param>
    public void Advance(float seconds, bool isHolding)
    {
        for (_unspentSeconds += seconds; _unspentSeconds >= StepSeconds - Hair; _unspentSeconds -= StepSeconds)
        {
            if (IsCaught || IsLost) return;

            MoveHook(isHolding);
            if (IsTrial) continue;

            MoveFish();
            UpdateProgress();
        }
    }

    private void MoveFish()
    {
        _retargetTimer -= (float)StepSeconds;
        if (_retargetTimer <= 0)
        {
            _retargetTimer = _chance.Range(0f, 1) * _timerMultiplier;
            _fishTarget = _chance.Range(0f, 1);
        }
        Swim((float)StepSeconds);
    }

    /// <summary>A spring without a swing: it slows down as it gets there.</summary>
    private void Swim(float seconds)
    {
        float omega = 2 / _smoothTime, x = omega * seconds;
        float calm = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        float way = FishPosition - _fishTarget;
        float push = (_fishVelocity + omega * way) * seconds;
        _fishVelocity = (_fishVelocity - omega * push) * calm;
        FishPosition = _fishTarget + (way + push) * calm;
        if (way * (FishPosition - _fishTarget) >= 0) return;

        (FishPosition, _fishVelocity) = (_fishTarget, 0); // it would have passed by
    }

    /// <summary>At either end it loses its speed.</summary>
    private void MoveHook(bool isHolding)
    {
        if (_hookPosition == (isHolding ? 0 : 1)) _hookVelocity = 0;
        bool isAtEnd = _hookPosition == (isHolding ? 1 : 0);
        _hookVelocity = isAtEnd ? 0 : _hookVelocity + (isHolding ? _rules.hookPullPower : -_rules.hookGravityPower);
        _hookPosition = Math.Clamp(_hookPosition + _hookVelocity * (float)StepSeconds, 0, 1);
    }

    private void UpdateProgress()
    {
        float change = IsInside ? _rules.hookPower : IsPatient ? 0 : -_rules.hookProgressDepleter;
        CatchProgress = Math.Clamp(CatchProgress + change * (float)StepSeconds, 0, 1);
    }
}
