using System.Collections;
using actor;
using audio;
using chat;
using core;
using localization;
using rules;
using time;
using tovarine.util;

namespace quest;

/// <summary>
/// Keeps what has been asked of her: what waits for her answer, what she is at, what she has not fetched her reward for, and
/// what she has done for good. The front door of this folder. What authors can ask stands in <c>kinds/</c>; how each of it
/// goes on in the village, in <c>running/</c>.
/// </summary>
public sealed class QuestSystem : IGameSystem
{
    private const int Version = 0;

    // Of each month. In the first one she has to find her feet before that.
    private const int FirstDayOfRequests = 6;

    private readonly List<QuestData> _finished = [];
    private readonly List<IQuestInstance> _waiting = [];
    private readonly List<IQuestInstance> _active = [];
    private readonly List<IQuestInstance> _toClaim = [];
    private readonly WeeklyRequest _fromBachelor = new(static person => person is BachelorData);
    private readonly WeeklyRequest _fromVillager = new(static person => person is not (BachelorData or AntagonistData));
    private readonly Invitations _invitations;
    private Dictionary<int, QuestData> _questsById = [];

    // Another week has begun, and she has not slept since.
    private bool _isNewWeek;

    // In a saved game. To the first of them an arrow leads her, to the others afterwards.
    private QuestData[] _followed = [];

    public QuestSystem() => _invitations = new Invitations(this);

    /// <summary>She is at it from now on.</summary>
    public event Action<IQuestInstance>? QuestStarted;

    /// <summary>She has done it. Her reward, if there is one, does not wait for her yet.</summary>
    public event Action<IQuestInstance>? QuestCompleted;

    /// <summary>It is over, and not done: she has refused, its days have run out, or nobody waits for it any more.</summary>
    public event Action<IQuestInstance>? QuestFailed;

    /// <summary>It hangs on her board no more, for whatever reason. What she gets for it may hang there next.</summary>
    public event Action<IQuestInstance>? QuestTakenDown;

    public string Alias => "QuestSystem";
    public int Priority => 81; // after the phone, on which she is asked
    public LocalizeString Keeps => LeftOutTexts.Story;

    public IReadOnlyList<IQuestInstance> ActiveQuests => _active;

    /// <summary>Done, and not paid for yet.</summary>
    public IReadOnlyList<IQuestInstance> QuestsToClaim => _toClaim;

    private static Log Log => Stage.Current.Log;

    /// <summary>All that she is asked or is at.</summary>
    private IQuestInstance[] Running => [.. _active, .. _waiting];

    private WeeklyRequest[] Weekly => [_fromBachelor, _fromVillager];

    public IEnumerator Initialize()
    {
        _questsById = Stage.Current.Content.All<QuestData>().ToDictionary(static quest => quest.id);
        _invitations.Initialize(_questsById.Values);
        yield break;
    }

    public void NewGame()
    {
        Clear();
        GameEvents.WeekStarted += OnWeekStarted;
        GameEvents.DayStarted += ForgetWhoHasLeft;
        _invitations.Begin();
    }

    public void Clear()
    {
        GameEvents.WeekStarted -= OnWeekStarted;
        GameEvents.DayStarted -= ForgetWhoHasLeft;
        GameEvents.DayStarted -= RefreshWeeklyQuests;
        GameEvents.GameplayStarted -= GoOn;
        foreach (IQuestInstance quest in Running) quest.Release();
        _waiting.Clear();
        _active.Clear();
        _toClaim.Clear();
        _finished.Clear();
        foreach (WeeklyRequest weekly in Weekly)
        {
            weekly.Current = null;
            weekly.Asked.Clear();
        }
        _isNewWeek = false;
        _invitations.Clear();
    }

    /// <summary>Asks something of her, unless she has done it for good, or is asked it already.</summary>
    public void StartQuest(QuestData quest)
    {
        if (IsCompleted(quest)) GameLog.Log($"Try start quest [{quest}] -> unik quest ini sudah selesai. abaikan");
        else if (IsRunning(quest)) GameLog.Log($"Try start quest [{quest}] -> she is asked it already");
        else if (quest.HasHolderLeft) GameLog.Log($"Try start quest [{quest}] -> {quest.holderData} has left the village");
        else
        {
            IQuestInstance instance = quest.CreateInstance();
            _waiting.Add(instance);
            instance.Begin();
        }
    }

    /// <summary>She has said yes, or nobody has asked her.</summary>
    public void MarkStarted(IQuestInstance instance)
    {
        if (!_waiting.Remove(instance)) return;

        GameLog.Log($"{instance.Data} Started");
        _active.Add(instance);
        QuestStarted.Tell(instance, Log);
    }

    /// <summary>It is done. What she gets for it waits on her notice board, if she was at it.</summary>
    public void Complete(IQuestInstance instance)
    {
        bool wasActive = _active.Contains(instance);
        if (!Drop(instance)) return;

        SetComplete(instance.Data);
        if (!wasActive) return; // she has said no, and still reads what he says to that

        SystemLocator.ChatSystem.Withdraw(instance.Data, "start"); // she may have done it without a word
        QuestCompleted.Tell(instance, Log);
        if (instance.Data.reward.Count > 0) _toClaim.Add(instance);
    }

    /// <summary>Completes it, if she is at it.</summary>
    public void CompleteAll(QuestData quest)
    {
        foreach (IQuestInstance instance in _active.FindAll(instance => instance.Data == quest)) Complete(instance);
    }

    public void Fail(IQuestInstance instance)
    {
        if (Drop(instance)) QuestFailed.Tell(instance, Log);
    }

    /// <summary>Her board does not speak of it any more, though it need not be over.</summary>
    public void TakeDown(IQuestInstance instance) => QuestTakenDown.Tell(instance, Log);

    /// <summary>She fetches what she gets for it.</summary>
    public void ClaimReward(IQuestInstance instance)
    {
        if (!_toClaim.Remove(instance)) return; // two quick taps pay once

        GLOBAL.SoundLibrary.button.PlaySound();
        foreach (Modifier reward in instance.Data.reward) reward.Apply();
    }

    /// <summary>She may be asked it once more, as if she never had been.</summary>
    public void ResetQuest(QuestData quest)
    {
        foreach (IQuestInstance instance in Running.Where(instance => instance.Data == quest)) Drop(instance);
        _toClaim.RemoveAll(instance => instance.Data == quest);
        _finished.Remove(quest);
    }

    /// <summary>He does without what he has asked of her this week, unless she has brought some of it.</summary>
    public void WithdrawWishes(ActorData person)
    {
        foreach (IQuestInstance quest in Running.Where(quest => quest.Data is RequestItemQuest { weekly: not null } wish
            && wish.holderData == person && quest is not WantedItem { HasSome: true }))
        {
            Fail(quest);
        }
    }

    /// <summary>She has done it for good. What is asked again and again never is.</summary>
    public bool IsCompleted(QuestData quest) => _finished.Contains(quest);

    /// <summary>She is asked it, is at it, or has done it for good.</summary>
    public bool IsActiveOrDone(QuestData quest) => IsCompleted(quest) || IsRunning(quest);

    /// <summary>It lies behind her, whether or not she was ever asked.</summary>
    public void SetComplete(QuestData quest)
    {
        if (quest.isUnique) _finished.AddUnique(quest);
    }

    public object Save() => new SerializeData(
        Version,
        [.. _finished.Select(static quest => quest.id)],
        Write(_active),
        Write(_toClaim),
        Write(_waiting),
        Write(_fromBachelor.Current),
        Write(_fromVillager.Current),
        Write(_fromBachelor.Asked),
        Write(_fromVillager.Asked),
        _isNewWeek,
        [.. from quest in _active.OfType<QuestInstance>() where quest.HasGuide orderby quest.GuideShown descending select quest.Data.id],
        [.. _invitations.Waiting.Select(static scene => new WaitingScene(scene.Key.id, scene.Value))]);

    /// <summary>What she was at goes on when play begins: until then a load puts things right that would count as done by her.</summary>
    public void Load(SavedPart saved)
    {
        foreach (int id in saved.ReadList<int>("completeUniqueQuest"))
        {
            if (Find(id, saved) is { } quest) SetComplete(quest);
        }
        Read(saved, "progress", QuestState.Progress, _active);
        Read(saved, "waitToStart", QuestState.WaitStart, _waiting);
        Read(saved, "claim", QuestState.Completed, _toClaim);
        _fromBachelor.Current = ReadAll(saved, "weeklyBachelor").LastOrDefault();
        _fromVillager.Current = ReadAll(saved, "weeklyNpc").LastOrDefault();
        ReadAsked(saved, "lastBachelor", _fromBachelor);
        ReadAsked(saved, "lastNpc", _fromVillager);
        _isNewWeek = saved.Read("isNewWeek", false);
        _followed = [.. ReadAll(saved, "followed")];
        foreach ((int id, int day) in saved.ReadList<WaitingScene>("waitingScenes"))
        {
            if (Find(id, saved) is Invitation invitation) _invitations.Restore(invitation, day);
        }
        GameEvents.GameplayStarted += GoOn;
    }

    private static QuestSerialize[] Write(IEnumerable<IQuestInstance> quests) =>
        [.. quests.Select(static quest => new QuestSerialize(quest.Data.id, quest.Serialize()))];

    private static int[] Write(QuestData? weekly) => weekly is not null ? [weekly.id] : [];

    private static int[] Write(List<QuestData> asked) => [.. asked.Select(static quest => quest.id)];

    private IEnumerable<QuestData> ReadAll(SavedPart saved, string member) =>
        saved.ReadList<int>(member).Select(id => Find(id, saved)).OfType<QuestData>();

    /// <summary>Older saves know only the last one, or not even that.</summary>
    private void ReadAsked(SavedPart saved, string member, WeeklyRequest weekly)
    {
        weekly.Asked.AddRange(ReadAll(saved, member).Distinct());
        if (weekly is { Asked.Count: 0, Current: { } current }) weekly.Asked.Add(current);
    }

    private void Read(SavedPart saved, string member, QuestState state, List<IQuestInstance> into)
    {
        foreach (SavedPart? entry in saved.ReadParts(member))
        {
            if (entry is null || Find(entry.Read("id", 0), saved) is not { } quest) continue;
            if (state != QuestState.Completed && IsActiveOrDone(quest)) continue; // older saves know some of them twice

            IQuestInstance instance = quest.CreateInstance();
            instance.Restore(entry.ReadPart("data"), state);
            if (state != QuestState.Completed || quest.reward.Count > 0) into.Add(instance);
        }
    }

    private QuestData? Find(int id, SavedPart saved)
    {
        QuestData? quest = _questsById.GetValueOrDefault(id);
        if (quest is null) saved.LeaveOut($"there is no quest {id}");
        return quest;
    }

    private void GoOn()
    {
        GameEvents.GameplayStarted -= GoOn;
        foreach (IQuestInstance quest in Running) quest.GoOn();
        foreach (QuestData followed in _followed) (_active.Find(quest => quest.Data == followed) as QuestInstance)?.OfferGuide();
        if (_isNewWeek) AwaitMorning();
    }

    private bool IsRunning(QuestData quest) => Has(_active, quest) || Has(_waiting, quest);

    // Her first steps ask for it again and again while she walks about: nothing new is made.
    private static bool Has(List<IQuestInstance> those, QuestData quest)
    {
        foreach (IQuestInstance one in those)
        {
            if (one.Data == quest) return true;
        }
        return false;
    }

    /// <summary>She has nothing to do with it any more. False when that was so already.</summary>
    private bool Drop(IQuestInstance instance)
    {
        if (!_waiting.Remove(instance) && !_active.Remove(instance)) return false;

        instance.Release();
        foreach (WeeklyRequest weekly in Weekly.Where(weekly => weekly.Current == instance.Data)) weekly.Current = null;
        TakeDown(instance);
        return true;
    }

    private void OnWeekStarted()
    {
        _isNewWeek = true;
        AwaitMorning();
    }

    // This listener hears last of her next morning: what was asked a week ago is over by then.
    private void AwaitMorning()
    {
        GameEvents.DayStarted -= RefreshWeeklyQuests;
        GameEvents.DayStarted += RefreshWeeklyQuests;
    }

    /// <summary>As long as she is at one of them, the next of its kind waits. Who has some of his things by then holds nobody up.</summary>
    private void RefreshWeeklyQuests()
    {
        GameEvents.DayStarted -= RefreshWeeklyQuests;
        _isNewWeek = false;
        if (Date.Now.date < FirstDayOfRequests) return;

        foreach (WeeklyRequest weekly in Weekly)
        {
            if (_waiting.Find(quest => quest.Data == weekly.Current) is { } unanswered) Fail(unanswered); // a week of silence is an answer
            if (_active.Exists(quest => quest.Data == weekly.Current && quest is not WantedItem { HasSome: true })) continue;

            weekly.Draw(_questsById.Values.OfType<RequestItemQuest>().Where(wish => !IsRunning(wish)));
            weekly.Current?.Start();
        }
    }

    private void ForgetWhoHasLeft()
    {
        foreach (IQuestInstance quest in Running.Where(static quest => quest.Data.HasHolderLeft)) Fail(quest);
    }

    /// <summary>Its part of a save. The names stand in every saved game.</summary>
    private sealed record SerializeData(
        int version, int[] completeUniqueQuest, QuestSerialize[] progress, QuestSerialize[] claim, QuestSerialize[] waitToStart,
        int[] weeklyBachelor, int[] weeklyNpc, int[] lastBachelor, int[] lastNpc, bool isNewWeek,
        int[] followed, WaitingScene[] waitingScenes);

    /// <summary>Somebody will tell her of it, and it has waited since this day of her story.</summary>
    private readonly record struct WaitingScene(int id, int day);

    private readonly record struct QuestSerialize(int id, string data);
}
