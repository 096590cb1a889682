/*
 * Turns the positive amounts in a ChoicePrize into demands, coins first, each set against what the
 * player has.
 */
using actor;
using core;
using economy;
using player;
using userInterface;

namespace dialog;

/// <summary>Something that an answer asks of her, and how much she has of it now.</summary>
internal readonly record struct Demand(string Icon, int Needed, int Has, string Missing)
{
    public bool IsMet => Has >= Needed;

    /// <summary>
    /// Runs lazily: her coins and levels are read anew at each enumeration, and a zero amount
    /// yields nothing.
    /// </summary>
    public static IEnumerable<Demand> Of(ChoicePrize prize)
    {
        if (prize.coin > 0) yield return Coins(prize.coin);
        if (prize.beauty > 0) yield return Level(StatType.Beauty, "beauty", prize.beauty);
        if (prize.fitness > 0) yield return Level(StatType.Fitness, "fitness", prize.fitness);
        if (prize.communication > 0) yield return Level(StatType.Communication, "communication", prize.communication);
        if (prize.intelligence > 0) yield return Level(StatType.Intelligence, "intelligence", prize.intelligence);
    }

    private static Demand Coins(int needed)
    {
        int has = GLOBAL.Player.GetCurrency(Currency.Money);
        // Names the shortfall: needing 50 with 30 gives 20. With enough coins it is zero or
        // negative, so it only fits while IsMet is false.
        return new Demand("coin", needed, has, TalkTexts.CoinsMissing.GetText(Kit.Number(needed - has)));
    }

    /// <summary>
    /// Unlike coins, the text names the whole level needed, not the difference.
    /// </summary>
    private static Demand Level(StatType stat, string icon, int needed) =>
        new(icon, needed, GLOBAL.Player.GetStatLevel(stat).level, TalkTexts.LevelMissing.GetText(stat.GetStatLabel(), $"{needed}"));
}
