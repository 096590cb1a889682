using item;

namespace minigame;

/// <summary>
/// Rules of the fishing game: a fish moves along a bar, and the player keeps a net on it, which rises while the button is held
/// and sinks otherwise. The simulation has a fixed step, so that it is the same on every computer.
/// </summary>
public sealed class FishingBar
{
    private const double StepSeconds = 1 / 60.0;

    // For rounding errors in the frame time: a frame of 1/60 s always makes a step.
    private const double Tolerance = StepSeconds / 100;

    private readonly FishingData _rules;
    private readonly RandomSource _random;

    // Longest time until the fish changes its target, and the time in which it approaches the target.
    private readonly float _maxTargetSeconds, _approachSeconds;
    private double _accumulatedSeconds;
    private float _fishTarget = 0.5f;
    private float _fishVelocity;
    private float _targetSecondsLeft;

    // How far the net has risen: 0 at the lower end of the bar, 1 at the upper end.
    private float _netElevation;
    private float _netVelocity;

    /// <param name="rules">Speeds and sizes of the fish and the net.</param>
    /// <param name="currentCatch">What has bitten. Fish of higher quality and tier are harder to catch.</param>
    /// <param name="seed">Seed for the movements of the fish.</param>
    public FishingBar(FishingData rules, Catch currentCatch, int seed)
    {
        _rules = rules;
        _random = new RandomSource(seed);
        float speed = rules.tierSpeed[currentCatch.Tier - 1];
        ItemQuality quality = currentCatch.Quality;
        _maxTargetSeconds = rules.TimerMultiplierOf(quality) / speed;
        _approachSeconds = rules.SmoothMotionOf(quality) / speed;
    }

    /// <summary>Position of the fish, from 0 at the top of the bar to 1 at the bottom.</summary>
    public float FishPosition { get; private set; } = 0.5f;

    /// <summary>Position of the net's center, in the same unit as <see cref="FishPosition"/>.</summary>
    public float NetCenter => 1 - NetSize / 2 - _netElevation * (1 - NetSize);

    /// <summary>Length of the net along the bar, as a fraction of the bar.</summary>
    public float NetSize => _rules.hookSize / _rules.barLength;

    /// <summary>Progress of the catch, from 0 (escaped) to 1 (caught).</summary>
    public float CatchProgress { get; private set; } = 0.5f;

    public bool IsFishInNet => MathF.Abs(FishPosition - NetCenter) < NetSize / 2;

    /// <summary>Whether the progress never falls, so that no fish escapes. For the tutorial.</summary>
    public bool IsForgiving { get; init; }

    /// <summary>Whether only the net moves, so that the player can try it out.</summary>
    public bool IsTrial { get; set; }

    public bool IsCaught => CatchProgress >= 1;
    public bool IsLost => CatchProgress <= 0;

    /// <summary>Simulates the time that has passed, in as many fixed steps as fit in.</summary>
    /// <param name="seconds">Elapsed time since the last call.</param>
    /// <param name="isHolding">Whether the button was held meanwhile.</param>
    public void Advance(float seconds, bool isHolding)
    {
        _accumulatedSeconds += seconds;
        while (_accumulatedSeconds >= StepSeconds - Tolerance && !IsCaught && !IsLost)
        {
            _accumulatedSeconds -= StepSeconds;
            MoveNet(isHolding);
            if (IsTrial) continue;

            MoveFish();
            UpdateProgress();
        }
    }

    private void MoveFish()
    {
        _targetSecondsLeft -= (float)StepSeconds;
        if (_targetSecondsLeft <= 0)
        {
            _targetSecondsLeft = _random.Range(0f, 1) * _maxTargetSeconds;
            _fishTarget = _random.Range(0f, 1);
        }
        Swim((float)StepSeconds);
    }

    /// <summary>Moves the fish towards its target like a critically damped spring.</summary>
    private void Swim(float seconds)
    {
        float omega = 2 / _approachSeconds;
        float x = omega * seconds;
        float damping = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x); // approximates exp(-x)
        float offset = FishPosition - _fishTarget;
        float step = (_fishVelocity + omega * offset) * seconds;
        _fishVelocity = (_fishVelocity - omega * step) * damping;
        FishPosition = _fishTarget + (offset + step) * damping;
        bool hasOvershot = offset * (FishPosition - _fishTarget) < 0;
        if (!hasOvershot) return;

        FishPosition = _fishTarget;
        _fishVelocity = 0;
    }

    /// <summary>Moves the net. It loses its speed at both ends of the bar.</summary>
    private void MoveNet(bool isHolding)
    {
        bool isAtBottom = _netElevation == 0, isAtTop = _netElevation == 1;
        if (isAtBottom || isAtTop) _netVelocity = 0;
        bool canMove = isHolding ? !isAtTop : !isAtBottom;
        if (canMove) _netVelocity += isHolding ? _rules.hookPullPower : -_rules.hookGravityPower;
        _netElevation = Math.Clamp(_netElevation + _netVelocity * (float)StepSeconds, 0, 1);
    }

    private void UpdateProgress()
    {
        if (!IsFishInNet && IsForgiving) return;

        float changePerSecond = IsFishInNet ? _rules.hookPower : -_rules.hookProgressDepleter;
        CatchProgress = Math.Clamp(CatchProgress + changePerSecond * (float)StepSeconds, 0, 1);
    }
}
