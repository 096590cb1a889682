/*
 * Turns an answer's price into conditions, each compared with the player's coins or stat level at
 * that moment. ChoiceButton locks the answer if one is unmet, and handles tickets and
 * advertisements itself.
 */
using actor;
using core;
using economy;
using player;
using userInterface;

namespace dialog;

/// <summary>Something that an answer requires, and how much of it the player has now.</summary>
internal readonly record struct AnswerRequirement(string Icon, int Needed, int Has, string Missing)
{
    public bool IsMet => Has >= Needed;

    /// <summary>
    /// Runs anew for each enumeration, so the amounts are current. Coins come first, and
    /// ChoiceButton explains only the first unmet requirement.
    /// </summary>
    public static IEnumerable<AnswerRequirement> Of(ChoicePrice price)
    {
        if (price.coin > 0) yield return Coins(price.coin);
        if (price.beauty > 0) yield return Level(StatType.Beauty, "beauty", price.beauty);
        if (price.fitness > 0) yield return Level(StatType.Fitness, "fitness", price.fitness);
        if (price.communication > 0) yield return Level(StatType.Communication, "communication", price.communication);
        if (price.intelligence > 0) yield return Level(StatType.Intelligence, "intelligence", price.intelligence);
    }

    private static AnswerRequirement Coins(int needed)
    {
        int has = GLOBAL.Player.GetCurrency(Currency.Money);
        // The text is built even if the player has enough: 50 needed and 80 owned gives -30. Read
        // it only while IsMet is false.
        return new AnswerRequirement("coin", needed, has, TalkTexts.CoinsMissing.GetText(UITheme.FormatNumber(needed - has)));
    }

    private static AnswerRequirement Level(StatType stat, string icon, int needed) =>
        new(icon, needed, GLOBAL.Player.GetStatLevel(stat).level,
            TalkTexts.LevelMissing.GetText(stat.GetStatLabel(), $"{needed}", stat.GetTrainingPlace()));
}
