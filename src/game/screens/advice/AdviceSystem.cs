using System.Collections;
using actor;
using core;
using cutscene;
using economy;
using item;
using rules;
using userInterface;

namespace screens;

/// <summary>
/// Shows advice about features when they become useful, without blocking any input; see <see cref="Advice"/>. The guide for the
/// first days is in <c>tutorial</c>, and tutorials within cutscenes are in <c>cutscene/tutorials</c>.
/// </summary>
public sealed class AdviceSystem : IGameSystem
{
    private AdviceView _view = null!;

    public string Alias => "Advice";

    /// <summary>Whether advice may be shown: not during a cutscene, nor in games that developers play without cutscenes.</summary>
    internal static bool IsAllowed => SystemLocator.CutsceneSystem is { IsStoryEnabled: true, IsPlaying: false };

    public IEnumerator Initialize()
    {
        _view = GLOBAL.PersistentScene.Add("Advice").Add(
            new AdviceView(Stage.Current.Theme) { Order = CanvasOrders.Guide, TakesFocus = false });
        yield break;
    }

    public void NewGame()
    {
        Clear();
        GameEvents.ItemsSold += OnItemsSold;
        GameEvents.ItemGiven += OnItemGiven;
        GameEvents.RideStarted += OnRideStarted;
        GameEvents.WorkStarted += OnWorkStarted;
        SystemLocator.EconomySystem.ItemBought += OnItemBought;
    }

    public void Clear()
    {
        GameEvents.ItemsSold -= OnItemsSold;
        GameEvents.ItemGiven -= OnItemGiven;
        GameEvents.RideStarted -= OnRideStarted;
        GameEvents.WorkStarted -= OnWorkStarted;
        SystemLocator.EconomySystem.ItemBought -= OnItemBought;
        _view.Reset();
    }

    private static void OnItemsSold() => Advice.Find(AdviceTexts.Sell).MarkAsKnown();
    private static void OnWorkStarted(string work) => StoryFacts.StartedShifts.Encounter++;
    private static void OnRideStarted() => Advice.Find(AdviceTexts.Ride).MarkAsKnown();
    private static void OnItemBought(ItemData itemData, ItemQuality quality) => Advice.Find(AdviceTexts.Buy).MarkAsKnown();
    private static void OnItemGiven(IActor villager, IItem present) => Advice.Find(AdviceTexts.GiveWantedItem).MarkAsKnown();
}
