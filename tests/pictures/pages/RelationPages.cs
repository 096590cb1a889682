/*
 * Starts each page in the same house at ten, then puts one piece of interface over it. The wedding
 * page adds the choice of dresses to the scene as a component, while the pages for failed demands
 * fetch a pop-up from the interface system and hand it a new quest instance.
 */
using core;
using outfit;
using quest;
using relation;
using userInterface;

namespace pictures;

/// <summary>The choice of a wedding dress, and the pop-ups after a failed demand.</summary>
internal sealed class RelationPages(Stage stage, Action<string, string> startAt)
{
    public ScreenshotPage[] All =>
    [
        new("wedding-dress", scene =>
        {
            startAt("Rumah Ibu", "10:00");
            // The hair is equipped before the choice is created, so that it is already in the
            // loadout when the dresses are shown.
            SystemLocator.CostumeSystem.Loadout.Equip(stage.Content.Get<CostumeData>("Cepol Rapi"));
            SystemLocator.UISystem.CloseAllPanels(); // as in a cutscene
            scene.Add("Wedding dresses").Add(new WeddingDressChoice(stage.Theme));
        }),
        new("demand-failed", _ => ShowFailedDemand("Mama")),
        new("demand-failed-tiara", _ => ShowFailedDemand("Tiara")),
    ];

    private void ShowFailedDemand(string person)
    {
        startAt("Rumah Ibu", "10:00");
        // The person is part of the content key: "Mama" loads "Permintaan Mama".
        var demand = new AntagonistQuestInstance(stage.Content.Get<AntagonistQuest>($"Permintaan {person}"));
        UISystem.GetPopUp<PopUpFailAntagonistQuest>().Set(demand, static () => { });
    }
}
