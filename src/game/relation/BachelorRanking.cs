using System.Collections;
using actor;
using core;

namespace relation;

/// <summary>
/// The bachelors by their points, highest first; rejected ones come last. Sorted each morning and after cutscenes. Bachelors who
/// have left the village for good are removed.
/// </summary>
public sealed class BachelorRanking(IEnumerable<IActor> villagers) : IEnumerable<IActor>
{
    private IActor[] _men = [.. villagers.Where(static villager => villager.Data is BachelorData)];

    public int Count => _men.Length;

    /// <summary>The bachelor at this rank, counted from 0. Null if there are fewer.</summary>
    public IActor? At(int rank) => _men.ElementAtOrDefault(rank);

    public IEnumerator<IActor> GetEnumerator() => _men.AsEnumerable().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>
    /// Sorts the bachelors again; those with equal points keep their order. Does nothing during a cutscene, which must end with
    /// the men it began with.
    /// </summary>
    public void Sort()
    {
        if (GLOBAL.IsScenePlaying) return;

        ActorSystem people = SystemLocator.ActorSystem;
        _men =
        [
            .. _men.Where(man => !people.IsBanned(man))
                .OrderBy(static man => man.IsRejected())
                .ThenByDescending(static man => man.GetLevel().totalExp),
        ];
        GameLog.Log($"Bachelor ranking updated ==== {string.Join(" - ", _men.Select(static man => man.Name))}");
    }
}
