using System.Collections;
using actor;
using core;

namespace relation;

/// <summary>
/// The bachelors by their points, highest first; rejected ones come last. The order changes only when <see cref="Sort"/> is called:
/// each morning, after loading and after cutscenes, and when a bachelor is rejected or gets another chance.
/// </summary>
public sealed class BachelorRanking(IEnumerable<IActor> villagers) : IEnumerable<IActor>
{
    private IActor[] _bachelors = [.. villagers.Where(static villager => villager.Data is BachelorData)];

    /// <summary>Number of bachelors in the ranking. Not used by the game.</summary>
    public int Count => _bachelors.Length;

    /// <summary>The bachelor at this rank, counted from 0. Null if there are fewer.</summary>
    public IActor? At(int rank) => _bachelors.ElementAtOrDefault(rank);

    public IEnumerator<IActor> GetEnumerator() => _bachelors.AsEnumerable().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>
    /// Sorts the bachelors again, and removes those who have left the village for good. Bachelors with equal points keep their
    /// order. Does nothing during a cutscene, which must end with the men it began with.
    /// </summary>
    public void Sort()
    {
        if (GLOBAL.IsScenePlaying) return;

        ActorSystem actorSystem = SystemLocator.ActorSystem;
        _bachelors =
        [
            .. _bachelors.Where(bachelor => !actorSystem.IsBanned(bachelor))
                .OrderBy(static bachelor => bachelor.IsRejected())
                .ThenByDescending(static bachelor => bachelor.GetLevel().totalExp),
        ];
        GameLog.Log($"Bachelor ranking updated ==== {string.Join(" - ", _bachelors.Select(static bachelor => bachelor.Name))}");
    }
}
