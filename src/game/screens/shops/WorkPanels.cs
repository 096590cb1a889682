using System.Collections;
using actor;
using core;
using dialog;
using environment;
using minigame;
using userInterface;

namespace screens;

/// <summary>Opens the list of jobs at a workplace. Villagers who give work also offer it in dialogues there.</summary>
public sealed class WorkPanels : IGameSystem, IWorkPanels
{
    public string Alias => "WorkPanels";

    public IEnumerator Initialize()
    {
        SystemLocator.ActorSystem.TalkStarted += OfferWork;
        yield break;
    }

    public void OpenWorkShop(WorkShop place) => UISystem.Panels.Push<WorkShopPanel>(panel => panel.Set(place));

    private void OfferWork(IActor villager)
    {
        foreach (PlaceObject thing in GLOBAL.CurrentScene.layout?.things ?? [])
        {
            if (thing.work is not { } corner || !corner.Keepers.Contains(villager.Data)) continue;

            villager.RegisterChoiceWhenTalk(
                new DialogChoiceSet.Choice(GLOBAL.WorkData.kerja, () => OpenWorkShop(corner.workShop), default));
        }
    }
}
