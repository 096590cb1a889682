using actor;
using core;
using dialog;
using item;
using tovarine.util;

namespace quest;

/// <summary>
/// Somebody wants something of her within some days, and she hands it to him. What all have in common who ask for things:
/// who only asks is a <see cref="RequestItemQuestInstance"/>, who demands an <see cref="AntagonistQuestInstance"/>.
/// </summary>
/// <param name="quest">What was asked.</param>
/// <param name="target">Null when there is nothing to ask for.</param>
/// <param name="count">How many he wants.</param>
/// <param name="days">How long he waits.</param>
public abstract class WantedItem(QuestData quest, ItemData? target, int count, int days)
    : AskedByPhone(quest), IItemReceiver, ISubstitutionTextProcessor
{
    // Where the arrow leads her.
    private Source? _goal;

    public ItemData? Target { get; private set; } = target;

    /// <summary>What her board and her news call it: the thing, by which she remembers it.</summary>
    public string Title => Target?.Name ?? Data.questName;

    /// <summary>How many he wants in all.</summary>
    public int Count { get; } = count;

    /// <summary>How many she still has to bring.</summary>
    public int CountLeft { get; private set; } = count;

    /// <summary>She has brought a part of it.</summary>
    public bool HasSome => CountLeft < Count;

    /// <summary>How many she has with her.</summary>
    public int CountInBag => Target is null ? 0 : SystemLocator.InventorySystem.CountInBag(Target);

    /// <summary>Where she gets it, as long as she has none with her. Null for what only a friend can give her, too.</summary>
    public Source? Source => Target is null || CountInBag > 0 ? null : Source.Of(Target);

    public int DaysLeft { get; set; } = days;

    ItemData? IItemReceiver.Wanted => Target;

    public override void Restore(SavedPart? saved, QuestState state)
    {
        if (saved is not null)
        {
            Target = FindItem(saved, "targetItemID") ?? Target;
            int least = state == QuestState.Completed ? 0 : 1;
            CountLeft = saved.Read("countLeft", CountLeft, left => left >= least && left <= Count);
            DaysLeft = Math.Max(0, saved.Read("dayLeft", DaysLeft));
        }
        base.Restore(saved, state);
    }

    /// <summary>He takes what he wants, however good it is.</summary>
    public bool Offer(IItem item)
    {
        if (Target is null || item.DataId != Target.id) return true;

        ItemDatabase.ReleaseItem(item);
        Receive(1, Target);
        return false;
    }

    public void TakeAll()
    {
        if (Target is null || CountInBag == 0) return;

        int count = Math.Min(CountInBag, CountLeft);
        SystemLocator.InventorySystem.RemoveItem(Target, count);
        Receive(count, Target);
    }

    public virtual string? ReplaceTag(string tag) => tag.Equals("[itemquest]", StringComparison.OrdinalIgnoreCase) ? Target?.Name : tag;

    /// <summary>She has brought the last one.</summary>
    protected abstract void Thank();

    /// <summary>It is another day.</summary>
    protected abstract void OnDayStarted();

    protected override void Follow()
    {
        if (Holder is { } holder)
        {
            SetUp(() => ActorSystem.AddItemReceiver(holder, this), () => ActorSystem.RemoveItemReceiver(holder, this));
        }
        SetUp(() => GameEvents.DayStarted += PassNight, () => GameEvents.DayStarted -= PassNight);
        SetUp(() => GameEvents.TimeChanged += LookAgain, () => GameEvents.TimeChanged -= LookAgain);
    }

    /// <summary>To where she gets it, and then to whoever waits for it.</summary>
    protected override Loan<DirectionGuideInstance> Lead()
    {
        _goal = Source;
        return _goal is { IsToday: true }
            ? DirectionGuidePool.Set(_goal.Place, _goal.At)
            : CountInBag > 0 && Holder is { } holder ? DirectionGuidePool.Set(holder)
            : DirectionGuidePool.Set(scene: null);
    }

    /// <summary>
    /// She has got all that he wants, or has eaten it, or it is to be had elsewhere by now. The way to a shop that has closed only rests
    /// until the morning. While a scene plays, her bag is only put aside.
    /// </summary>
    private void LookAgain()
    {
        if (!HasGuide || GLOBAL.IsScenePlaying || (CountInBag > 0 && CountInBag < CountLeft)) return;

        Source? source = Source;
        bool rests = _goal is { Place.HasClosed: true } && source is { IsToday: false };
        if (source != _goal && !rests) LeadAnew();
    }

    private void Receive(int count, ItemData thing)
    {
        CountLeft -= count;
        if (CountLeft == 0)
        {
            Thank();
            return;
        }
        GLOBAL.Player.ShowFloatingText(QuestTexts.StillWanted.GetText($"{CountLeft}", thing.Name));
        Say(DialogMark.QUEST_RECEIVE);
    }

    // Who has left the village is forgotten in the same moment, and what he wanted is told of the day all the same.
    private void PassNight()
    {
        if (!Data.HasHolderLeft) OnDayStarted();
    }
}
