using System.Collections;
using actor;
using core;

namespace relation;

/// <summary>
/// The men whom she can marry, from the fondest on, and behind them those whom she has turned down. It shows how things stood when
/// they were last compared, which is each morning. Whoever has left the village for good is not among them.
/// </summary>
public sealed class BachelorRanking(IEnumerable<IActor> villagers) : IEnumerable<IActor>
{
    private IActor[] _men = [.. villagers.Where(static villager => villager.Data is BachelorData)];

    public int Count => _men.Length;

    /// <summary>0 is the fondest. Null when there are not so many.</summary>
    public IActor? At(int rank) => _men.ElementAtOrDefault(rank);

    public IEnumerator<IActor> GetEnumerator() => _men.AsEnumerable().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>
    /// Compares them anew, unless a scene plays: it goes on with those with whom it began. Of two who are equally fond, the one who was
    /// ahead stays so.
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
