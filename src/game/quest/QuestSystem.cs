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
/// Keeps the state of all quests: offered, active, completed with an unclaimed reward, and completed for good. Starts the weekly
/// requests and the invitations by itself. The types of quests that authors can define are in <c>kinds/</c>, and the classes that
/// run them in <c>instances/</c>.
/// </summary>
public sealed class QuestSystem : IGameSystem
{
    private const int Version = 0;

    // Day of the month. An earlier Monday brings no weekly requests, in a new game or later.
    private const int FirstDayOfRequests = 6;

    private readonly List<QuestData> _completed = [];
    private readonly List<IQuestInstance> _offered = [];
    private readonly List<IQuestInstance> _active = [];
    private readonly List<IQuestInstance> _toClaim = [];
    private readonly WeeklyRequest _bachelorRequest = new(static person => person is BachelorData);
    private readonly WeeklyRequest _villagerRequest = new(static person => person is not (BachelorData or AntagonistData));
    private readonly Invitations _invitations;
    private Dictionary<int, QuestData> _questsById = [];

    // Whether a new week has begun, but not its first morning.
    private bool _isNewWeek;

    // Quests with a direction guide in the saved game. The first one was visible.
    private QuestData[] _questsWithGuide = [];

    public QuestSystem() => _invitations = new Invitations(this);

    /// <summary>Raised when a quest becomes active.</summary>
    public event Action<IQuestInstance>? QuestStarted;

    /// <summary>Raised when an active quest is completed, before its reward can be claimed.</summary>
    public event Action<IQuestInstance>? QuestCompleted;

    /// <summary>
    /// Raised when a quest ends without being completed: declined, expired, or withdrawn. Not raised by <see cref="ResetQuest"/>, or
    /// for a declined date, which counts as completed.
    /// </summary>
    public event Action<IQuestInstance>? QuestFailed;

    /// <summary>
    /// Raised when a quest must not be in the quest panel any more, even if it was only offered. A completed one may reappear there
    /// with its reward.
    /// </summary>
    public event Action<IQuestInstance>? QuestRemovedFromPanel;

    public string Alias => "QuestSystem";
    public int Priority => 81; // after the chats that offer quests
    public LocalizeString SavedPartName => LeftOutTexts.Story;

    public IReadOnlyList<IQuestInstance> ActiveQuests => _active;

    /// <summary>Completed quests with an unclaimed reward.</summary>
    public IReadOnlyList<IQuestInstance> QuestsToClaim => _toClaim;

    private static Log Log => Stage.Current.Log;

    /// <summary>All offered and active quests.</summary>
    private IQuestInstance[] Running => [.. _active, .. _offered];

    private WeeklyRequest[] WeeklyRequests => [_bachelorRequest, _villagerRequest];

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
        GameEvents.DayStarted += FailQuestsOfDeparted;
        GameEvents.AfterDayStarted += RefreshWeeklyQuests;
        _invitations.Begin();
    }

    public void Clear()
    {
        GameEvents.WeekStarted -= OnWeekStarted;
        GameEvents.DayStarted -= FailQuestsOfDeparted;
        GameEvents.AfterDayStarted -= RefreshWeeklyQuests;
        GameEvents.GameplayStarted -= Resume;
        foreach (IQuestInstance quest in Running) quest.Release();
        _offered.Clear();
        _active.Clear();
        _toClaim.Clear();
        _completed.Clear();
        foreach (WeeklyRequest weekly in WeeklyRequests)
        {
            weekly.Current = null;
            weekly.PastRequests.Clear();
        }
        _isNewWeek = false;
        _invitations.Clear();
    }

    /// <summary>
    /// Offers a quest to the player, unless it is completed for good, already running, or of a villager who has left the village.
    /// </summary>
    public void StartQuest(QuestData quest)
    {
        // The first text says: this unique quest is already completed, ignored.
        if (IsCompleted(quest)) GameLog.Log($"Try start quest [{quest}] -> unik quest ini sudah selesai. abaikan");
        else if (IsRunning(quest)) GameLog.Log($"Try start quest [{quest}] -> it is already running");
        else if (quest.HasHolderLeft) GameLog.Log($"Try start quest [{quest}] -> {quest.holderData} has left the village");
        else
        {
            IQuestInstance instance = quest.CreateInstance();
            _offered.Add(instance);
            instance.Begin();
        }
    }

    /// <summary>Makes an offered quest active: the player has accepted it, or it needs no answer.</summary>
    public void MarkStarted(IQuestInstance instance)
    {
        if (!_offered.Remove(instance)) return;

        GameLog.Log($"{instance.Data} Started");
        _active.Add(instance);
        QuestStarted.RaiseSafely(instance, Log);
    }

    /// <summary>Completes a quest. If it was active, its reward can then be claimed in the quest panel.</summary>
    public void Complete(IQuestInstance instance)
    {
        bool wasActive = _active.Contains(instance);
        if (!Remove(instance)) return;

        MarkCompleted(instance.Data);
        if (!wasActive) return; // refused; the villager still replies

        SystemLocator.ChatSystem.Cancel(instance.Data, ChatReason.Start); // the player may not have answered it
        QuestCompleted.RaiseSafely(instance, Log);
        if (instance.Data.reward.Count > 0) _toClaim.Add(instance);
    }

    /// <summary>Completes the quest if it is active.</summary>
    public void CompleteAll(QuestData quest)
    {
        foreach (IQuestInstance instance in _active.FindAll(instance => instance.Data == quest)) Complete(instance);
    }

    public void Fail(IQuestInstance instance)
    {
        if (Remove(instance)) QuestFailed.RaiseSafely(instance, Log);
    }

    /// <summary>Removes a quest from the quest panel, though it may still be running.</summary>
    public void RemoveFromPanel(IQuestInstance instance) => QuestRemovedFromPanel.RaiseSafely(instance, Log);

    /// <summary>Applies the reward of a completed quest.</summary>
    public void ClaimReward(IQuestInstance instance)
    {
        if (!_toClaim.Remove(instance)) return; // a double tap pays only once

        GLOBAL.SoundLibrary.button.PlaySound();
        foreach (Modifier reward in instance.Data.reward) reward.Apply();
    }

    /// <summary>Forgets a quest, whatever its state, so that it can be given again.</summary>
    public void ResetQuest(QuestData quest)
    {
        foreach (IQuestInstance instance in Running.Where(instance => instance.Data == quest)) Remove(instance);
        _toClaim.RemoveAll(instance => instance.Data == quest);
        _completed.Remove(quest);
    }

    /// <summary>Like <see cref="ResetQuest"/>, but only if the quest is offered or active. Returns whether it was.</summary>
    public bool ResetIfOpen(QuestData quest)
    {
        if (!IsOpen(quest)) return false;

        ResetQuest(quest);
        return true;
    }

    /// <summary>Withdraws the weekly request of a villager, unless the player has already brought a part of it.</summary>
    public void WithdrawWeeklyRequest(ActorData person)
    {
        foreach (IQuestInstance quest in Running.Where(IsUnfulfilledRequest)) Fail(quest);

        bool IsUnfulfilledRequest(IQuestInstance quest) =>
            quest.Data is RequestItemQuest { weekly: not null } && quest.Data.holderData == person
            && quest is not ItemQuestInstance { IsPartlyDelivered: true };
    }

    /// <summary>Whether a unique quest is completed. Never true for a repeatable quest.</summary>
    public bool IsCompleted(QuestData quest) => _completed.Contains(quest);

    /// <summary>Whether a quest is offered, active, or completed for good.</summary>
    public bool IsActiveOrDone(QuestData quest) => IsCompleted(quest) || IsRunning(quest);

    /// <summary>Whether a quest is offered or active, and isn't completed for good.</summary>
    public bool IsOpen(QuestData quest) => !IsCompleted(quest) && IsRunning(quest);

    /// <summary>Marks a unique quest as completed, even if it was never given.</summary>
    public void MarkCompleted(QuestData quest)
    {
        if (quest.isUnique) _completed.AddUnique(quest);
    }

    public object Save() => new SerializeData(
        Version,
        [.. _completed.Select(static quest => quest.id)],
        ToSaveData(_active),
        ToSaveData(_toClaim),
        ToSaveData(_offered),
        ToSaveData(_bachelorRequest.Current),
        ToSaveData(_villagerRequest.Current),
        ToSaveData(_bachelorRequest.PastRequests),
        ToSaveData(_villagerRequest.PastRequests),
        _isNewWeek,
        [.. from quest in _active.OfType<QuestInstance>() where quest.HasGuide orderby quest.GuideShown descending select quest.Data.id],
        [.. _invitations.WaitingSince.Select(static waiting => new WaitingScene(waiting.Key.id, waiting.Value))]);

    /// <summary>
    /// Reads all quests. They start tracking when gameplay starts: until then, corrections to the loaded game would count as
    /// actions of the player.
    /// </summary>
    public void Load(SavedPart saved)
    {
        foreach (int id in saved.ReadList<int>("completeUniqueQuest"))
        {
            if (Find(id, saved) is { } quest) MarkCompleted(quest);
        }
        Read(saved, "progress", QuestState.Progress, _active);
        Read(saved, "waitToStart", QuestState.WaitStart, _offered);
        Read(saved, "claim", QuestState.Completed, _toClaim);
        _bachelorRequest.Current = ReadAll(saved, "weeklyBachelor").LastOrDefault();
        _villagerRequest.Current = ReadAll(saved, "weeklyNpc").LastOrDefault();
        ReadPastRequests(saved, "lastBachelor", _bachelorRequest);
        ReadPastRequests(saved, "lastNpc", _villagerRequest);
        _isNewWeek = saved.Read("isNewWeek", false);
        _questsWithGuide = [.. ReadAll(saved, "followed")];
        foreach ((int id, int day) in saved.ReadList<WaitingScene>("waitingScenes"))
        {
            if (Find(id, saved) is Invitation invitation) _invitations.Restore(invitation, day);
        }
        GameEvents.GameplayStarted += Resume;
    }

    private static QuestSerialize[] ToSaveData(IEnumerable<IQuestInstance> quests) =>
        [.. quests.Select(static quest => new QuestSerialize(quest.Data.id, quest.Serialize()))];

    private static int[] ToSaveData(QuestData? weekly) => weekly is not null ? [weekly.id] : [];

    private static int[] ToSaveData(List<QuestData> requests) => [.. requests.Select(static quest => quest.id)];

    private IEnumerable<QuestData> ReadAll(SavedPart saved, string member) =>
        saved.ReadList<int>(member).Select(id => Find(id, saved)).OfType<QuestData>();

    /// <summary>Reads the requests already made. Older saves contain only the last one, or none.</summary>
    private void ReadPastRequests(SavedPart saved, string member, WeeklyRequest weekly)
    {
        weekly.PastRequests.AddRange(ReadAll(saved, member).Distinct());
        if (weekly is { PastRequests.Count: 0, Current: { } current }) weekly.PastRequests.Add(current);
    }

    private void Read(SavedPart saved, string member, QuestState state, List<IQuestInstance> target)
    {
        foreach (SavedPart? entry in saved.ReadParts(member))
        {
            if (entry is null || Find(entry.Read("id", 0), saved) is not { } quest) continue;
            if (state != QuestState.Completed && IsActiveOrDone(quest)) continue; // older saves list some quests twice

            IQuestInstance instance = quest.CreateInstance();
            instance.Restore(entry.ReadPart("data"), state);
            if (state != QuestState.Completed || quest.reward.Count > 0) target.Add(instance);
        }
    }

    private QuestData? Find(int id, SavedPart saved)
    {
        QuestData? quest = _questsById.GetValueOrDefault(id);
        if (quest is null) saved.Skip($"there is no quest {id}");
        return quest;
    }

    private void Resume()
    {
        GameEvents.GameplayStarted -= Resume;
        foreach (IQuestInstance quest in Running) quest.Resume();
        foreach (QuestData questWithGuide in _questsWithGuide)
        {
            if (_active.Find(quest => quest.Data == questWithGuide) is QuestInstance instance) instance.EnqueueGuide();
        }
    }

    private bool IsRunning(QuestData quest) => Has(_active, quest) || Has(_offered, quest);

    // A loop without allocations: the first tutorial calls this over and over.
    private static bool Has(List<IQuestInstance> instances, QuestData quest)
    {
        foreach (IQuestInstance instance in instances)
        {
            if (instance.Data == quest) return true;
        }
        return false;
    }

    /// <summary>Removes and releases a running quest. False if it isn't running.</summary>
    private bool Remove(IQuestInstance instance)
    {
        if (!_offered.Remove(instance) && !_active.Remove(instance)) return false;

        instance.Release();
        foreach (WeeklyRequest weekly in WeeklyRequests.Where(weekly => weekly.Current == instance.Data)) weekly.Current = null;
        RemoveFromPanel(instance);
        return true;
    }

    private void OnWeekStarted() => _isNewWeek = true;

    /// <summary>Draws the new weekly requests. An active request delays the next one of its kind, unless it is partly fulfilled.</summary>
    private void RefreshWeeklyQuests()
    {
        if (!_isNewWeek) return;

        _isNewWeek = false;
        if (Date.Now.date < FirstDayOfRequests) return;

        foreach (WeeklyRequest weekly in WeeklyRequests)
        {
            if (_offered.Find(quest => quest.Data == weekly.Current) is { } unanswered) Fail(unanswered); // unanswered for a week
            bool isStillActive = _active.Exists(quest =>
                quest.Data == weekly.Current && quest is not ItemQuestInstance { IsPartlyDelivered: true });
            if (isStillActive) continue;

            weekly.Draw(_questsById.Values.OfType<RequestItemQuest>().Where(request => !IsRunning(request)));
            weekly.Current?.Start();
        }
    }

    private void FailQuestsOfDeparted()
    {
        foreach (IQuestInstance quest in Running.Where(static quest => quest.Data.HasHolderLeft)) Fail(quest);
    }

    /// <summary>Saved data of this system. The names must not change: saved games contain them.</summary>
    /// <param name="version">Version of this format.</param>
    /// <param name="completeUniqueQuest">Ids of the quests completed for good.</param>
    /// <param name="progress">Active quests.</param>
    /// <param name="claim">Completed quests with an unclaimed reward.</param>
    /// <param name="waitToStart">Offered quests.</param>
    /// <param name="weeklyBachelor">Id of the current request of a bachelor, if there is one.</param>
    /// <param name="weeklyNpc">Id of the current request of another villager, if there is one.</param>
    /// <param name="lastBachelor">Ids of all requests of bachelors so far, the latest last.</param>
    /// <param name="lastNpc">Ids of all requests of other villagers so far, the latest last.</param>
    /// <param name="isNewWeek">Whether a new week has begun, but not its first morning.</param>
    /// <param name="followed">Ids of the quests with a direction guide, the visible one first.</param>
    /// <param name="waitingScenes">Invitations whose cutscene is ready to play.</param>
    private sealed record SerializeData(
        int version, int[] completeUniqueQuest, QuestSerialize[] progress, QuestSerialize[] claim, QuestSerialize[] waitToStart,
        int[] weeklyBachelor, int[] weeklyNpc, int[] lastBachelor, int[] lastNpc, bool isNewWeek,
        int[] followed, WaitingScene[] waitingScenes);

    /// <summary>An invitation, and the day since which its cutscene has been waiting.</summary>
    private readonly record struct WaitingScene(int id, int day);

    private readonly record struct QuestSerialize(int id, string data);
}
