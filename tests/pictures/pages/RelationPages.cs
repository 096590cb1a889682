using core;
using outfit;
using quest;
using relation;
using userInterface;

namespace pictures;

/// <summary>The choice of a wedding dress, and the pop-ups after a failed demand.</summary>
internal sealed class LovePages(Stage stage, Action<string, string> walk)
{
    public ScreenshotPage[] All =>
    [
        new("wedding-dress", scene =>
        {
            walk("Rumah Ibu", "10:00");
            SystemLocator.CostumeSystem.Loadout.Equip(stage.Content.Get<CostumeData>("Cepol Rapi"));
            SystemLocator.UISystem.CloseAllPanels(); // as in a cutscene
            scene.Add("Wedding dresses").Add(new WeddingDressChoice(stage.Theme));
        }),
        new("demand-failed", _ => Forget("Mama")),
        new("demand-failed-tiara", _ => Forget("Tiara")),
    ];

    private void Forget(string person)
    {
        walk("Rumah Ibu", "10:00");
        var demand = new AntagonistQuestInstance(stage.Content.Get<AntagonistQuest>($"Permintaan {person}"));
        UISystem.GetPopUp<PopUpFailAntagonistQuest>().Set(demand, static () => { });
    }
}
