using actor;
using core;

namespace dialog;

/// <summary>
/// Shows in the village who speaks, too: his lips move while his line is written, and until the next one begins his face
/// has the feeling that goes with it.
/// </summary>
internal sealed class Lips
{
    private PersonFigure? _speaker;

    private Lips() { }

    public static void Follow(IDialogPresenter presenter)
    {
        var lips = new Lips();
        presenter.SpeakerShown += lips.Take;
        presenter.TextShown += _ => lips._speaker?.Speak();
        presenter.Closed += lips.Rest;
    }

    private void Take(SpeakerInfo speaker)
    {
        Rest();
        IActor? actor = speaker.IsPlayer ? GLOBAL.Player : speaker.Actor;
        _speaker = (speaker.Body ?? actor?.SceneObject)?.Get<PersonFigure>();
        _speaker?.Face = (Face)speaker.Expression; // both begin with the same feelings
    }

    private void Rest()
    {
        _speaker?.Face = Face.Normal;
        _speaker = null;
    }
}
