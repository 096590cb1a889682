using System.Collections;
using System.Globalization;
using audio;
using core;
using economy;
using item;
using localization;
using online;
using tovarine.util;

namespace phone;

/// <summary>
/// Gives the player a reward for each day of playing, by the date of the server. There are two lists of rewards, which alternate.
/// A missed day loses no reward.
/// </summary>
public sealed class DailyRewardSystem : IGameSystem
{
    private const string DateFormat = "yyyy-MM-dd";

    private RewardSpec[] _rewards = [];
    private bool _isSpecial;
    private int _takenCount;
    private string _lastDate = "";

    // A new object for each game, to detect that the server's answer comes when another game has begun.
    private object _gameToken = new();
    private bool _isTaking;

    public string Alias => "DailyRewardSystem";
    public LocalizeString SavedPartName => LeftOutTexts.Presents;

    /// <summary>The rewards of the current list.</summary>
    public IReadOnlyList<RewardSpec> Rewards => _rewards;

    /// <summary>How many rewards of the current list the player has received.</summary>
    public int TakenCount => Math.Min(_takenCount, _rewards.Length);

    /// <summary>Whether there is a reward to take today, as of the last request.</summary>
    public bool CanTake { get; private set; }

    /// <summary>The text that comes with the last reward that the player has taken. Empty if there is none.</summary>
    public string Note
    {
        get
        {
            PresentNotes notes = Stage.Current.Content.Get<PresentNotes>(_isSpecial ? PresentNotes.Special : PresentNotes.Normal);
            return _takenCount > 0 && _takenCount <= notes.notes.Count ? notes.notes[_takenCount - 1] : "";
        }
    }

    public IEnumerator Initialize()
    {
        yield break;
    }

    public void NewGame() => Clear();

    public void Clear()
    {
        _gameToken = new object();
        _rewards = [];
        _isSpecial = false;
        _takenCount = 0;
        _lastDate = "";
        CanTake = false;
    }

    public object Save() => new SerializeData(_isSpecial, _takenCount, _lastDate);

    public void Load(SavedPart saved)
    {
        _isSpecial = saved.Read("special", false);
        _takenCount = saved.ReadAmount("taken", min: 0);
        _lastDate = saved.Read("lastDate", "", static date => date == "" || DateTime.TryParseExact(
            date, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out _));
    }

    /// <summary>
    /// Updates <see cref="Rewards"/> and <see cref="CanTake"/> by the server's list and date. On the day after the last reward of a
    /// list, the other list begins. A failed result says why, and changes nothing.
    /// </summary>
    public async Task<Result> RequestRewards()
    {
        object gameToken = _gameToken;
        ValueRequestResult<DateTime> time = await WebServices.GetServerTime();
        if (time.IsFail) return Result.Fail(time.message);

        bool isSpecial = _isSpecial;
        bool isNewDay = FormatDate(time.value) != _lastDate;
        ValueRequestResult<RewardSpec[]> list = await WebServices.GetDailyRewards(isSpecial);
        bool isListFinished = !list.IsFail && _takenCount >= list.value.Length && isNewDay;
        if (isListFinished)
        {
            isSpecial = !isSpecial;
            list = await WebServices.GetDailyRewards(isSpecial);
        }
        if (list.IsFail) return Result.Fail(list.message);
        if (gameToken != _gameToken) return Result.Fail("Another game has begun.");

        if (isListFinished) _takenCount = 0;
        _rewards = list.value;
        _isSpecial = isSpecial;
        CanTake = isNewDay && _takenCount < _rewards.Length;
        return Result.Success();
    }

    /// <summary>
    /// Gives the player today's reward. Fails if there is none left, if the server can't be reached, or if another game has begun
    /// meanwhile.
    /// </summary>
    public async Task<Result> Take()
    {
        if (_isTaking || !CanTake) return Result.Fail("There is no reward to take.");

        object gameToken = _gameToken;
        _isTaking = true;
        ValueRequestResult<DateTime> time = await WebServices.GetServerTime();
        _isTaking = false;
        if (time.IsFail) return Result.Fail(time.message);
        if (gameToken != _gameToken || FormatDate(time.value) == _lastDate) return Result.Fail("Already taken, or another game has begun.");

        _lastDate = FormatDate(time.value);
        CanTake = false;
        GiveToPlayer(_rewards[_takenCount++]);
        GLOBAL.SoundLibrary.phoneNotif.PlaySound();
        return Result.Success();
    }

    private static void GiveToPlayer(RewardSpec reward)
    {
        if (reward.kind == RewardKind.Money) SystemLocator.EconomySystem.AddCurrency(Currency.Money, reward.amount);
        else if (reward.kind == RewardKind.Ticket) SystemLocator.EconomySystem.AddCurrency(Currency.Ticket, reward.amount);
        else if (reward.item is { } itemData) SystemLocator.InventorySystem.AddItem(itemData, ItemQuality.Biasa, reward.amount);
    }

    private static string FormatDate(DateTime time) => time.ToString(DateFormat, CultureInfo.InvariantCulture);

    /// <summary>Format in saved games. The names must not change.</summary>
    private sealed record SerializeData(bool special, int taken, string lastDate);
}
