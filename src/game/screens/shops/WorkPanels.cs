/*
 * Opens the job list of a workplace, either directly or through a choice added when a conversation
 * starts. Initialize must run first for the choices to appear, since it subscribes to the start of
 * talks.
 */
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
        SystemLocator.ActorSystem.TalkStarted += AddWorkChoices;
        yield break;
    }

    public void OpenWorkShop(WorkShop workShop) => UISystem.Panels.Push<WorkShopPanel>(panel => panel.Set(workShop));

    private void AddWorkChoices(IActor villager)
    {
        // A scene without a layout counts as having no objects.
        foreach (PlaceObject placeObject in GLOBAL.CurrentScene.layout?.things ?? [])
        {
            // The loop goes on after a match, so a villager who keeps two workplaces here gets two
            // choices, each opening its own.
            if (placeObject.work is not { } workCorner || !workCorner.Keepers.Contains(villager.Data)) continue;

            villager.RegisterChoiceWhenTalk(
                new DialogChoiceSet.Choice(GLOBAL.WorkData.kerja, () => OpenWorkShop(workCorner.workShop), default));
        }
    }
}
