/*
 * Fills the quest system from JSON as if from a saved game, then shows the panel or a scene in the
 * world. Open and GoOnDate follow the same order: startAt brings up the place, NewGame clears the
 * quests left by an earlier page, and Load puts in the wanted ones. Marks and guides are added
 * after that, since they need the loaded quest instances.
 */
using System.Numerics;
using actor;
using core;
using flows;
using phone;
using quest;
using time;
using userInterface;

namespace pictures;

/// <summary>The quest panel, with the content of the reference pictures.</summary>
internal sealed class QuestPages(Action<string, string> startAt)
{
    public ScreenshotPage[] All =>
    [
        new("quests", _ => Open("""
            {
              "claim": [{ "id": 4 }],
              "progress": [
                { "id": 2 }, { "id": 1111 }, { "id": 1071, "data": "{\"targetItemID\":34,\"dayLeft\":3}" }, { "id": 401 }, { "id": 5 },
                { "id": 8 }, { "id": 6 }, { "id": 10 }, { "id": 3 }
              ]
            }
            """, [4, 1071], guidedQuest: 5)),
        new("quests-wedding", _ => Open("""
            {
              "claim": [{ "id": 9 }, { "id": 1202, "data": "{\"countLeft\":0}" }],
              "progress": [
                { "id": 1081, "data": "{\"targetItemID\":108,\"dayLeft\":6}" }, { "id": 1151, "data": "{\"countLeft\":2}" }, { "id": 1211 },
                { "id": 1162 }
              ]
            }
            """, [9, 1081], wedding: 113)),
        new("quest-sunday", _ => GoOnDate()),
    ];

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    /// <summary>A Sunday on which Azril sits and waits for a date.</summary>
    private void GoOnDate()
    {
        startAt("Area 4", "15:30");
        // startAt takes no date, so the day is set here, before the quests are loaded and gameplay
        // is announced as started.
        SystemLocator.GameClock.Set(Time.Parse("15:30"), new Date(14, Month.Jan, 1));
        Quests.NewGame();
        Quests.Load("""{ "progress": [{ "id": 304 }] }""");
        GameEvents.RaiseGameplayStarted();
        GLOBAL.Player.Position = new Vector2(32, 6.5f);
        // Comes after the move, so that the rig is handed the player at the new position.
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
    }

    /// <summary>
    /// The ids in newQuests get a mark in the notification state. The defaults stand for no choice:
    /// 0 matches none of the ids listed above, and -1 is saved as the wedding cutscene.
    /// </summary>
    private void Open(string savedQuests, int[] newQuests, int guidedQuest = 0, int wedding = -1)
    {
        startAt("Area 2", "08:30");
        // With two dollar signs, single braces are plain JSON and only double ones insert a value:
        // 113 gives { "weddingCutsceneID": 113 }.
        SystemLocator.PlayerSystem.Load($$"""{ "weddingCutsceneID": {{wedding}} }""");
        Quests.NewGame();
        Quests.Load(savedQuests);
        // The spread copies both lists into one array first, so the loop does not depend on the
        // live collections while it marks quests and switches guides on.
        foreach (IQuestInstance quest in (IQuestInstance[])[.. Quests.QuestsToClaim, .. Quests.ActiveQuests])
        {
            if (newQuests.Contains(quest.Data.id)) SystemLocator.NotificationState.Quests.Add(quest);
            if (quest.Data.id == guidedQuest) ((QuestInstance)quest).ShowGuide(true);
        }
        UISystem.Panels.Push<QuestPanel>();
    }
}
