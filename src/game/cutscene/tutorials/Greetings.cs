using System.Numerics;
using actor;
using core;

namespace cutscene;

/// <summary>
/// Shows what actors call when the player character passes them. Up to three texts are shown at once, one above the other over
/// all heads, so each begins with the actor's name. Further texts wait for a free line.
/// </summary>
internal sealed class Greetings(IReadOnlyList<(CutscenePawn Pawn, string Text)> greetings)
{
    private const int LineCount = 3;
    private const float GreetingDistance = 3.4f;

    // Relative to the highest head, in world units. The lines are close together, since the banner is above.
    private const float FirstLine = -0.5f, LineHeight = 0.7f;

    private readonly float _highestHead = greetings.Select(static greeting => greeting.Pawn.Top).DefaultIfEmpty().Max();
    private readonly List<(CutscenePawn Pawn, string Text)> _upcoming = [.. greetings];
    private readonly Queue<(CutscenePawn Pawn, string Text)> _waiting = new();

    // The last speaker in each line.
    private readonly CutscenePawn?[] _speakers = new CutscenePawn?[LineCount];

    /// <summary>Whether all calls so far have disappeared.</summary>
    public bool AreRead => _waiting.Count == 0 && !Array.Exists(_speakers, static pawn => pawn is { IsTextShown: true });

    public void Update()
    {
        for (int i = 0; i < _upcoming.Count; i++)
        {
            if (!IsNear(_upcoming[i].Pawn)) continue;

            _waiting.Enqueue(_upcoming[i]);
            _upcoming.RemoveAt(i--);
        }
        for (int line = 0; line < _speakers.Length && _waiting.Count > 0; line++)
        {
            if (_speakers[line] is { IsTextShown: true }) continue;

            (CutscenePawn pawn, string text) = _waiting.Dequeue();
            pawn.ShowText($"{pawn.Name}: {text}", lift: _highestHead - pawn.Top + FirstLine + line * LineHeight);
            _speakers[line] = pawn;
        }
    }

    private static bool IsNear(CutscenePawn pawn) => Vector2.Distance(pawn.Locomotion.Position, GLOBAL.Player.Position) < GreetingDistance;
}
