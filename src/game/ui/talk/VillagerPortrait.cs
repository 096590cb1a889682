using dialog;

namespace userInterface;

/// <summary>
/// Who talks with her. All his faces are drawn as soon as he begins, so that each is there when he makes it; until then
/// he keeps the one he has.
/// </summary>
public sealed class VillagerPortrait : Image
{
    private Picture? _person;
    private Picture? _wanted;

    public void Show(SpeakerInfo speaker)
    {
        IsVisible = speaker.Portrait is not null;
        if (_person != speaker.Portrait) Piece = null;
        _wanted = speaker.ExpressionSprite;
        _wanted.LoadSprite(ready =>
        {
            if (ready == _wanted) Piece = ready; // he may have changed his mind meanwhile
        });
        if (_person != speaker.Portrait && speaker.Actor is { } villager) villager.Data.RenderData.Prepare();
        _person = speaker.Portrait;
    }
}
