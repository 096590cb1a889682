using actor;
using core;
using dialog;
using outfit;

namespace environment;

/// <summary>Texts for trying to leave without trousers or a top.</summary>
internal static class UndressedWarning
{
    private const string Mother = "Mama";

    /// <summary>The mother says it if she is in the same place. Otherwise the player character does.</summary>
    public static (string Words, SpeakerInfo Speaker) Remark(CostumeType missing)
    {
        IActor? mother = SystemLocator.ActorSystem.FindActor(Stage.Current.Content.Get<ActorData>(Mother));
        bool lacksTrousers = missing == CostumeType.Pants;
        return mother?.Scene == GLOBAL.CurrentScene
            ? (lacksTrousers ? WardrobeTexts.BareLegs : WardrobeTexts.BareBack, mother.GetSpeakerInfo(Expression.Kaget))
            : (lacksTrousers ? WardrobeTexts.ColdLegs : WardrobeTexts.ColdBack, SpeakerInfo.OfPlayer(Expression.Kaget));
    }
}
