using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using audio;
using dialog;
using item;
using pawn;
using player;
using time;

namespace core;

/// <summary>
/// Words that the whole game uses of its own things: the calendar, levels, who faces where, small pieces of rich text.
/// Plain texts and numbers have theirs in <see cref="tovarine.util.TextFormat"/> and <see cref="tovarine.util.MathUtil"/>.
/// </summary>
public static class GameExtensions
{
    private const float MegaByte = 1024 * 1024;

    /// <summary>1 for 1 January, 360 for 30 December.</summary>
    public static int GetDayOfYear(this Date date) => 30 * (int)date.month + date.date;
    public static Weekday GetWeekday(this Date date) => (Weekday)((date.GetDayOfYear() - 1) % 7);

    public static Month NextMonth(this Month current) =>
        Enum.IsDefined(current) ? (Month)(((int)current + 1) % 12) : throw new ArgumentOutOfRangeException(nameof(current), current, null);

    public static Weekday NextWeekday(this Weekday current) =>
        Enum.IsDefined(current) ? (Weekday)(((int)current + 1) % 7) : throw new ArgumentOutOfRangeException(nameof(current), current, null);

    public static bool IsToday(this Date date) => date == Date.Now;
    public static bool IsNow(this Time time) => time == Time.Now;
    public static bool IsDayTime(this DayPhase phase) => phase == GLOBAL.CurrentDayPhase;
    public static bool IsDayTimeInMask(this DayPhaseMask mask) => GLOBAL.CurrentDayPhase.IsIn(mask);

    public static string GetStatLabel(this StatType stat) => GLOBAL.LocalizeData.GetLabel(stat);
    public static string GetSkillLabel(this SkillType skill) => GLOBAL.LocalizeData.GetLabel(skill);
    public static string GetWeekdayLabel(this Weekday day) => GLOBAL.LocalizeData.GetLabel(day);
    public static string GetMonthLabel(this Month month) => GLOBAL.LocalizeData.GetLabel(month);
    public static string GetDayPhaseLabel(this DayPhase phase) => GLOBAL.LocalizeData.GetLabel(phase);

    public static string GetStatSpriteTag(this StatType stat) => stat switch
    {
        StatType.Beauty => "<sprite=0>",
        StatType.Fitness => "<sprite=13>",
        StatType.Communication => "<sprite=14>",
        StatType.Intelligence => "<sprite=15>",
        _ => stat.ToString(),
    };

    public static string FormatSignedColored(int number) => number switch
    {
        > 0 => $"<color=green>+{number}</color>",
        < 0 => $"<color=red>{number}</color>",
        _ => "0",
    };

    /// <summary>The size of a download. One that nobody has told is taken for 100 Mb.</summary>
    public static string FormatByteSize(long bytes)
    {
        float megaBytes = bytes > 0 ? bytes / MegaByte : 100;
        return megaBytes < 1 ? $"{megaBytes * 1024:N1} Kb" : $"{megaBytes:N1} Mb";
    }

    /// <summary>
    /// The level that a total has reached. Thresholds ascend, and each is the total at which the next level begins. At the
    /// top the bar is full, and what goes beyond it counts no more.
    /// </summary>
    public static LevelProgress GetLevelProgress(int total, IReadOnlyList<int> thresholds)
    {
        int top = thresholds[^1], level = 0;
        if (total >= top) return new LevelProgress(thresholds.Count, thresholds.Count, top, top, top);

        while (total >= thresholds[level]) level++;
        int begin = level == 0 ? 0 : thresholds[level - 1];
        return new LevelProgress(level, thresholds.Count, total, total - begin, thresholds[level] - begin);
    }

    /// <summary>Which way somebody at a looks to see b.</summary>
    public static FaceDirection IsRightward(Vector2 a, Vector2 b) => a.X <= b.X ? FaceDirection.Right : FaceDirection.Left;
    public static FaceDirection Opposite(this FaceDirection face) => face == FaceDirection.Right ? FaceDirection.Left : FaceDirection.Right;
    public static Vector2 ToVector(this FaceDirection face) => face == FaceDirection.Right ? Vector2.UnitX : -Vector2.UnitX;

    /// <summary>Turns a figure towards a point. One right above or below it is no reason to turn.</summary>
    public static void FaceToward(this ILocomotion figure, Vector2 point)
    {
        if (point.X != figure.Position.X) figure.FaceDirection = IsRightward(figure.Position, point);
    }

    public static SpeakerInfo GetSpeakerInfo(this IActor? actor, Expression expression = Expression.Normal) =>
        actor is null ? SpeakerInfo.Empty : BuildSpeakerInfo(actor.Data.RenderData, actor.Name, actor == GLOBAL.Player, expression, actor);

    /// <summary>The player, where she speaks for herself: nobody looks for her actor then.</summary>
    public static SpeakerInfo GetPlayerSpeakerInfo(Expression expression) =>
        BuildSpeakerInfo(GLOBAL.PlayerData.RenderData, GLOBAL.Player.Name, isPlayer: true, expression, actor: null);

    /// <summary>A villager who speaks without being there.</summary>
    public static SpeakerInfo GetDataSpeakerInfo(this ActorData data, Expression expression) =>
        BuildSpeakerInfo(data.RenderData, data.Name, isPlayer: false, expression, actor: null);

    public static SpeakerInfo BuildSpeakerInfo(ActorRenderData look, string name, bool isPlayer, Expression expression, IActor? actor) =>
        new(actor, isPlayer, name, look.portrait, look[expression], expression);

    /// <summary>What it is a piece of.</summary>
    public static ItemData? GetItemData(this IItem item) => ItemDatabase.GetItemData(item.DataId);

    /// <summary>Whether two pieces can lie in one stack.</summary>
    public static bool IsSameItem(IItem? a, IItem? b) => (a?.DataId, a?.Quality) == (b?.DataId, b?.Quality);

    /// <summary>Plays it once: see <see cref="AudioSystem.PlaySfx"/>. Before the systems have started, nothing is heard.</summary>
    public static SoundSource? PlaySound(this Sound? clip) => SystemLocator.Get<AudioSystem>()?.PlaySfx(clip);

    /// <summary>What stands under the key, or the default when there is nothing.</summary>
    public static T ValueOrDefault<T>(this JsonNode? token, string key, T fallback) =>
        token is JsonObject members && members[key] is { } value ? value.Deserialize<T>() ?? fallback : fallback;
}
