using System.Collections;
using environment;
using outfit;
using userInterface;

namespace cutscene;

/// <summary>Tutorial for the wardrobe: the player puts on a dress at the mirror.</summary>
internal static class DressTutorial
{
    private const string Dress = "Daster Bunga";

    public static IEnumerator PutOn(PlayerTask task)
    {
        yield return TutorialMarker.AwaitUse(PropertyInteraction.DressUp);
        task.Banner = "";
        CostumeData dress = Stage.Current.Content.Get<CostumeData>(Dress);
        yield return Wait.For(done => UISystem.Panels.Push<DressPanel>(wardrobe => wardrobe.SetTutorial(dress, done)));
    }
}
