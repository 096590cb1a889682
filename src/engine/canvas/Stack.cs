using System.Numerics;

namespace engine;

/// <summary>Arranges its children one after another. Those with <see cref="Length.Fill"/> share the remaining space.</summary>
public abstract class Stack : Element
{
    private readonly int _along;
    private readonly int _across;

    private protected Stack(int along) => (_along, _across) = (along, 1 - along);

    public float Spacing { get; set => SetField(ref field, value); }

    protected override Vector2 MeasureContent(Vector2 room)
    {
        (float fixedLength, float share) = Divide(room);
        Vector2 size = default;
        size[_along] = fixedLength;
        for (int i = 0; i < Children.Count; i++)
        {
            Element child = Children[i];
            Vector2 claim = child.Claim(Cell(child, room, share));
            size[_across] = MathF.Max(size[_across], claim[_across]);
            if (Fills(child)) size[_along] += claim[_along];
        }
        return size;
    }

    protected override void ArrangeContent(Rect room)
    {
        (float fixedLength, float share) = Divide(room.Size);
        Vector2 corner = room.Corner;
        if (share == 0) corner[_along] += (room.Size[_along] - fixedLength) * Align.Point[_along];
        for (int i = 0; i < Children.Count; i++)
        {
            Element child = Children[i];
            if (!child.IsVisible) continue;
            Vector2 cell = Cell(child, room.Size, share);
            if (!Fills(child)) cell[_along] = child.Claim(cell)[_along];
            child.FitInto(new Rect(corner, cell));
            corner[_along] += cell[_along] + Spacing;
        }
    }

    private bool Fills(Element child) => child.IsVisible && (_along == 0 ? child.Width : child.Height).IsFill;

    private Vector2 Cell(Element child, Vector2 room, float share)
    {
        if (Fills(child)) room[_along] = share;
        return room;
    }

    /// <summary>Returns the length of all gaps and children that don't fill, and the share of each child that does.</summary>
    private (float FixedLength, float Share) Divide(Vector2 room)
    {
        float length = -Spacing;
        int filling = 0;
        for (int i = 0; i < Children.Count; i++)
        {
            Element child = Children[i];
            if (!child.IsVisible) continue;
            length += Spacing;
            if (Fills(child)) filling++;
            else length += child.Claim(room)[_along];
        }
        length = MathF.Max(0, length);
        return (length, filling == 0 ? 0 : MathF.Max(0, room[_along] - length) / filling);
    }
}

/// <summary>Arranges its children side by side.</summary>
public class Row() : Stack(along: 0);

/// <summary>Arranges its children one below the other.</summary>
public class Column() : Stack(along: 1);
