using actor;
using core;

namespace dialog;

/// <summary>
/// Shows in the village who speaks, too: his lips move while his line is written, and until the next one begins his face
/// has the feeling that goes with it. In a scene whoever is sad, shy or asleep stays so until he speaks again.
/// </summary>
internal sealed class Lips
{
    private PersonFigure? _speaker;
    private Face _face;
    private bool _staysMoved;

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
        _face = (Face)speaker.Expression; // each of them is a face
        _staysMoved = speaker.IsInScene && _face is Face.Sedih or Face.Malu or Face.Tidur;
        _speaker?.Face = _face;
    }

    private void Rest()
    {
        // Or he feels something else meanwhile.
        if (!_staysMoved && _speaker?.Face == _face) _speaker.Face = Face.Normal;
        _speaker = null;
    }
}
