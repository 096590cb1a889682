/*
 * Shows a villager's portrait as a button that passes its ActorData to the given callback; the
 * chosen villager is marked from outside through IsSelected.
 */
using actor;
using userInterface;

namespace phone;

/// <summary>Button that opens the photos of a villager.</summary>
internal sealed class ActorSlot : UIButton
{
    private const float HeadSize = 128;

    private readonly UIPicture _selectedPicture;

    public ActorSlot(UITheme theme, ActorData actor, Action<ActorData> onClick)
    {
        _selectedPicture = theme.Picture("album-chosen");
        Actor = actor;
        Name = actor.name;
        // The size comes from the selected picture, so it stays the same whether or not that
        // picture is shown.
        Width = _selectedPicture.Size.X;
        Height = _selectedPicture.Size.Y;
        Clicked = () => onClick(actor);
        Children = [new Image(actor.RenderData.icon) { Width = HeadSize, Height = HeadSize }];
    }

    public ActorData Actor { get; }

    /// <summary>Whether this villager's photos are open.</summary>
    public bool IsSelected { set => Look = new ButtonLook(value ? _selectedPicture : null); }
}
