using asset;

namespace dialog;

/// <summary>
/// Who talks with her. All his faces are drawn as soon as he has begun, so that each is there when he makes it. Until it is
/// he keeps the one he has, and at first the whole talk waits for him.
/// </summary>
public sealed class VillagerPortrait : Image
{
    private Picture? _person;
    private Picture? _wanted;

    public void Show(SpeakerInfo speaker)
    {
        bool isNew = _person != speaker.Portrait;
        (_person, _wanted) = (speaker.Portrait, speaker.ExpressionSprite);
        IsVisible = _person is not null;
        if (isNew) Piece = _wanted;
        _wanted.LoadSprite(face =>
        {
            if (face == _wanted) Piece = face; // he may have changed his mind meanwhile
            if (isNew) speaker.Actor?.Data.RenderData.Prepare(); // only now, or they would hold up the first
        });
    }
}
