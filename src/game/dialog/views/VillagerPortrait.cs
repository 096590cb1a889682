using asset;

namespace dialog;

/// <summary>
/// Portrait of the villager in a dialogue. All his expressions are drawn when the dialogue begins. Until one is ready, the last
/// one stays visible.
/// </summary>
public sealed class VillagerPortrait : Image
{
    private Picture? _person;
    private Picture? _requestedFace;

    public void Show(SpeakerInfo speaker)
    {
        bool isNew = _person != speaker.Portrait;
        _person = speaker.Portrait;
        _requestedFace = speaker.ExpressionSprite;
        IsVisible = _person is not null;
        if (isNew) Source = _requestedFace;
        _requestedFace.LoadSprite(face =>
        {
            if (face == _requestedFace) Source = face; // another one may be wanted by now
            if (isNew) speaker.Actor?.Data.RenderData.PreloadPortraits(); // afterwards, or they would delay it
        });
    }
}
