using actor;
using userInterface;

namespace phone;

/// <summary>Button that opens the photos of a villager.</summary>
internal sealed class ActorSlot : UIButton
{
    private const float HeadSide = 128;

    private readonly UIPicture _mark;

    public ActorSlot(UITheme theme, ActorData actor, Action<ActorData> onClick)
    {
        _mark = theme.Picture("album-chosen");
        Actor = actor;
        Name = actor.name;
        Width = _mark.Size.X;
        Height = _mark.Size.Y;
        Clicked = () => onClick(actor);
        Children = [new Image(actor.RenderData.icon) { Width = HeadSide, Height = HeadSide }];
    }

    public ActorData Actor { get; }

    /// <summary>Whether this villager's photos are open.</summary>
    public bool IsChosen { set => Look = new ButtonLook(value ? _mark : null); }
}
