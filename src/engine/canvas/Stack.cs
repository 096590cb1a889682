using System.Numerics;

namespace engine;

/// <summary>Arranges its children one after another. Those with <see cref="Length.Fill"/> share the remaining space.</summary>
public abstract class Stack : Element
{
    private readonly int _mainAxis;
    private readonly int _crossAxis;

    /// <param name="mainAxis">Axis along which the children follow each other: 0 for x, 1 for y.</param>
    private protected Stack(int mainAxis)
    {
        _mainAxis = mainAxis;
        _crossAxis = 1 - mainAxis;
    }

    public float Spacing { get; set => SetField(ref field, value); }

    protected override Vector2 MeasureContent(Vector2 availableSize)
    {
        (float fixedLength, float fillLength) = DivideSpace(availableSize);
        Vector2 size = default;
        size[_mainAxis] = fixedLength;
        for (int i = 0; i < Children.Count; i++)
        {
            Element child = Children[i];
            Vector2 childSize = child.MeasureWithMargin(CellSize(child, availableSize, fillLength));
            size[_crossAxis] = MathF.Max(size[_crossAxis], childSize[_crossAxis]);
            if (IsFilling(child)) size[_mainAxis] += childSize[_mainAxis];
        }
        return size;
    }

    protected override void ArrangeContent(Rect area)
    {
        (float fixedLength, float fillLength) = DivideSpace(area.Size);
        Vector2 corner = area.Corner;
        if (fillLength == 0) corner[_mainAxis] += (area.Size[_mainAxis] - fixedLength) * Align.Point[_mainAxis];
        for (int i = 0; i < Children.Count; i++)
        {
            Element child = Children[i];
            if (!child.IsVisible) continue;
            Vector2 cell = CellSize(child, area.Size, fillLength);
            if (!IsFilling(child)) cell[_mainAxis] = child.MeasureWithMargin(cell)[_mainAxis];
            child.ArrangeWithin(new Rect(corner, cell));
            corner[_mainAxis] += cell[_mainAxis] + Spacing;
        }
    }

    private bool IsFilling(Element child) => child.IsVisible && (_mainAxis == 0 ? child.Width : child.Height).IsFill;

    private Vector2 CellSize(Element child, Vector2 availableSize, float fillLength)
    {
        if (IsFilling(child)) availableSize[_mainAxis] = fillLength;
        return availableSize;
    }

    /// <summary>Returns the length of all gaps and children that don't fill, and the share of each child that does.</summary>
    private (float FixedLength, float FillLength) DivideSpace(Vector2 availableSize)
    {
        float fixedLength = -Spacing; // there is one gap less than children
        int fillingCount = 0;
        for (int i = 0; i < Children.Count; i++)
        {
            Element child = Children[i];
            if (!child.IsVisible) continue;
            fixedLength += Spacing;
            if (IsFilling(child)) fillingCount++;
            else fixedLength += child.MeasureWithMargin(availableSize)[_mainAxis];
        }
        fixedLength = MathF.Max(0, fixedLength);
        return (fixedLength, fillingCount == 0 ? 0 : MathF.Max(0, availableSize[_mainAxis] - fixedLength) / fillingCount);
    }
}

/// <summary>Arranges its children side by side.</summary>
public class Row() : Stack(mainAxis: 0);

/// <summary>Arranges its children one below the other.</summary>
public class Column() : Stack(mainAxis: 1);
