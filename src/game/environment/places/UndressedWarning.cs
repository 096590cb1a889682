using actor;
using core;
using dialog;
using outfit;

namespace environment;

/// <summary>Texts for trying to leave without trousers or a top.</summary>
internal static class UndressedWarning
{
    private const string Mother = "Mama";

    /// <summary>The warning and its speaker: the mother if she is in the same place, or else the player character.</summary>
    public static (string Text, SpeakerInfo Speaker) GetWarning(CostumeType missing)
    {
        IActor? mother = SystemLocator.ActorSystem.FindActor(Stage.Current.Content.Get<ActorData>(Mother));
        bool lacksTrousers = missing == CostumeType.Pants;
        if (mother?.Scene == GLOBAL.CurrentScene)
        {
            string motherText = lacksTrousers ? WardrobeTexts.MotherSeesNoTrousers : WardrobeTexts.MotherSeesNoTop;
            return (motherText, mother.GetSpeakerInfo(Expression.Kaget));
        }
        string playerText = lacksTrousers ? WardrobeTexts.PlayerNoticesNoTrousers : WardrobeTexts.PlayerNoticesNoTop;
        return (playerText, SpeakerInfo.OfPlayer(Expression.Kaget));
    }
}
