using System.Numerics;
using actor;
using core;

namespace cutscene;

/// <summary>
/// Shows what actors call when the player character passes them. Up to three texts are shown at once, one above the other over
/// all heads, so each begins with the actor's name. Further texts wait for a free line.
/// </summary>
internal sealed class Greetings(IReadOnlyList<(CutscenePawn Who, string Words)> greetings)
{
    private const float Earshot = 3.4f;

    // Relative to the highest head, in world units. The lines are close together, since the banner is above.
    private const float FirstLine = -0.5f, LineHeight = 0.7f;

    private readonly float _highest = greetings.Select(static greeting => greeting.Who.Top).DefaultIfEmpty().Max();
    private readonly List<(CutscenePawn Who, string Words)> _ahead = [.. greetings];
    private readonly Queue<(CutscenePawn Who, string Words)> _waiting = new();
    private readonly CutscenePawn?[] _speaking = new CutscenePawn?[3];

    /// <summary>Whether all calls so far have disappeared.</summary>
    public bool AreRead => _waiting.Count == 0 && !Array.Exists(_speaking, static who => who is { IsCallingOut: true });

    public void Update()
    {
        while (_ahead.FindIndex(static one => IsNear(one.Who)) is >= 0 and var next)
        {
            _waiting.Enqueue(_ahead[next]);
            _ahead.RemoveAt(next);
        }
        for (int line = 0; line < _speaking.Length && _waiting.Count > 0; line++)
        {
            if (_speaking[line] is { IsCallingOut: true }) continue;

            (CutscenePawn who, string words) = _waiting.Dequeue();
            who.Call($"{who.Name}: {words}", lift: _highest - who.Top + FirstLine + line * LineHeight);
            _speaking[line] = who;
        }
    }

    private static bool IsNear(CutscenePawn who) => Vector2.Distance(who.Locomotion.Position, GLOBAL.Player.Position) < Earshot;
}
