using actor;
using core;
using dialog;
using outfit;

namespace environment;

/// <summary>What she hears when she is about to go out without trousers.</summary>
internal static class Undressed
{
    private const string Mother = "Mama";

    /// <summary>Her mother tells her, wherever she is with her. Otherwise she notices it herself.</summary>
    public static (string Words, SpeakerInfo Speaker) Remark(CostumeType missing)
    {
        IActor? mother = SystemLocator.ActorSystem.FindActor(Stage.Current.Content.Get<ActorData>(Mother));
        bool lacksTrousers = missing == CostumeType.Pants;
        return mother?.Scene == GLOBAL.CurrentScene
            ? (lacksTrousers ? WardrobeTexts.BareLegs : WardrobeTexts.BareBack, mother.GetSpeakerInfo(Expression.Kaget))
            : (lacksTrousers ? WardrobeTexts.ColdLegs : WardrobeTexts.ColdBack, SpeakerInfo.OfPlayer(Expression.Kaget));
    }
}
