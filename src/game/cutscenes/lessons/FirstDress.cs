/*
 * Waits for a tap on a sign at the mirror, then opens the dress panel with one costume to try and
 * ends when the panel calls back.
 */
using System.Collections;
using core;
using environment;
using outfit;
using userInterface;

namespace cutscene;

/// <summary>She puts on her mother's dress, at the mirror of her room.</summary>
internal static class FirstDress
{
    private const string Dress = "Daster Bunga";

    public static IEnumerator PutOn(GamePlayMode hands)
    {
        // Throws if nothing here is for dressing up, so the scene must already be in such a place.
        PlaceThing mirror = GLOBAL.CurrentScene.layout!.things.First(static thing => thing.use == PropertyInteraction.DressUp);
        (bool isOpen, bool isDone) = (false, false);
        SceneObject sign = LessonSign.Show(mirror, "clothes", () => isOpen = true);
        try
        {
            yield return Wait.Until(() => isOpen);
        }
        finally
        {
            // The sign hangs in the persistent scene, so it must go even if the lesson stops
            // early.
            sign.Destroy();
        }
        hands.Banner = "";
        CostumeData dress = Stage.Current.Content.Get<CostumeData>(Dress);
        UISystem.Panels.Push<DressPanel>(wardrobe => wardrobe.SetTutorial(dress, () => isDone = true));
        yield return Wait.Until(() => isDone);
    }
}
