using System.Numerics;
using core;
using engine.tests;

namespace journeys;

/// <summary>
/// Plays the real game as she would, through the pointer and the keys, as fast as the computer can, on a data folder of
/// its own. What she wants to use is found by its name, and waited for. As soon as the game logs an error the test has failed.
/// </summary>
public sealed class Play : IDisposable
{
    private readonly QuietStage _quiet;
    private readonly Hand _hand;

    public Play(int seed = 1)
    {
        _quiet = new QuietStage(seed);
        _hand = new Hand(_quiet);
        Booting.Start(_quiet.Stage);
    }

    public Stage Stage => _quiet.Stage;

    /// <summary>Quits the game and starts it again. What it keeps on the disk is still there.</summary>
    public Play Restart()
    {
        _quiet.Restart();
        Booting.Start(_quiet.Stage);
        return Check();
    }

    /// <summary>Whether she could use it now.</summary>
    public bool Has(string name) => _quiet.Has(name);

    /// <summary>Waits until she can use it.</summary>
    public T See<T>(string name) where T : Widget
    {
        _quiet.StepUntil(() => Has(name) || _quiet.Faults.Count > 0);
        Check();
        return Assert.IsAssignableFrom<T>(Stage.Canvases.Find(name));
    }

    public Play Tap(string name)
    {
        _hand.Tap(See<Widget>(name));
        return Check();
    }

    /// <summary>Sets a slider: 0 is its left end, 1 its right one.</summary>
    public Play Slide(string name, float share)
    {
        Slider slider = See<Slider>(name);
        _hand.PointAt(Vector2.Transform(slider.Size * new Vector2(share, 0.5f), slider.ToWindow)).Press().Release();
        return Check();
    }

    /// <summary>Types it where the caret is, in place of what stood there.</summary>
    public Play Type(string letters)
    {
        _hand.StrikeWith(Key.Control, Key.A).Type(letters);
        return Check();
    }

    public Play Strike(params ReadOnlySpan<Key> keys)
    {
        _hand.Strike(keys);
        return Check();
    }

    public Play Wait(float seconds)
    {
        _quiet.Play(seconds);
        return Check();
    }

    public void Dispose() => _quiet.Dispose();

    private Play Check()
    {
        Assert.Empty(_quiet.Faults);
        return this;
    }
}
