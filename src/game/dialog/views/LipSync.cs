using actor;
using core;

namespace dialog;

/// <summary>
/// Animates the speaker in the village. The lips move while the line is typed, and the face has the line's expression until the
/// next line. In a cutscene, a sad, shy or sleeping face stays until the actor speaks again.
/// </summary>
internal sealed class LipSync
{
    private PersonFigure? _speaker;
    private Face _face;
    private bool _keepsFace;

    private LipSync() { }

    public static void Follow(IDialogPresenter presenter)
    {
        var lipSync = new LipSync();
        presenter.SpeakerShown += lipSync.OnSpeakerShown;
        presenter.TextShown += _ => lipSync._speaker?.Speak();
        presenter.Closed += lipSync.ResetSpeaker;
    }

    private void OnSpeakerShown(SpeakerInfo speaker)
    {
        ResetSpeaker();
        IActor? actor = speaker.IsPlayer ? GLOBAL.Player : speaker.Actor;
        _speaker = (speaker.Body ?? actor?.SceneObject)?.Get<PersonFigure>();
        _face = (Face)speaker.Expression; // every expression is also a face
        _keepsFace = speaker.IsInCutscene && _face is Face.Sedih or Face.Malu or Face.Tidur;
        _speaker?.Face = _face;
    }

    private void ResetSpeaker()
    {
        // Keeps a face that has changed meanwhile.
        if (!_keepsFace && _speaker?.Face == _face) _speaker.Face = Face.Normal;
        _speaker = null;
    }
}
