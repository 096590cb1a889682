using System.Numerics;

namespace tovarine.util;

/// <summary>Dresses an element in a chain, as in <c>label.Fill().Padding(8).Show(false)</c>. Sizes are units of the canvas.</summary>
public static class StyleAccess
{
    extension(Element element)
    {
        public StyleSnapshot Capture() => new(
            element.Width, element.Height, element.Padding, element.Margin, element.IsVisible, element.Opacity, element.Tint,
            element.Shift, element.Scale, element.Angle);
    }

    extension(Label label)
    {
        public Label MaxWidth(int units)
        {
            label.MaxWidth = units;
            return label;
        }

        /// <summary>Whether its lines break where they get too long.</summary>
        public Label WhiteSpace(bool wraps)
        {
            label.Wraps = wraps;
            return label;
        }
    }

    extension<T>(T element) where T : Element
    {
        public T Apply(StyleSnapshot style)
        {
            (element.Width, element.Height) = (style.Width, style.Height);
            (element.Padding, element.Margin) = (style.Padding, style.Margin);
            (element.IsVisible, element.Opacity, element.Tint) = (style.IsVisible, style.Opacity, style.Tint);
            (element.Shift, element.Scale, element.Angle) = (style.Shift, style.Scale, style.Angle);
            return element;
        }

        /// <summary>Takes all the room that others leave.</summary>
        public T Fill()
        {
            element.Width = element.Height = Length.Fill;
            return element;
        }

        public T Padding(int all)
        {
            element.Padding = all;
            return element;
        }

        /// <summary>What is not given stays as it is.</summary>
        public T Padding(int? top = null, int? bottom = null, int? left = null, int? right = null)
        {
            element.Padding = Changed(element.Padding, top, bottom, left, right);
            return element;
        }

        /// <summary>What is not given stays as it is.</summary>
        public T Margin(int? top = null, int? bottom = null, int? left = null, int? right = null)
        {
            element.Margin = Changed(element.Margin, top, bottom, left, right);
            return element;
        }

        /// <summary>How far it lies from its anchor. What is not given stays as it is.</summary>
        public T Offsets(int? top = null, int? left = null)
        {
            (element.X, element.Y) = (left ?? element.X, top ?? element.Y);
            return element;
        }

        /// <summary>Whether the pointer feels it.</summary>
        public T PickingMode(bool isTouchable)
        {
            element.IsTouchable = isTouchable;
            return element;
        }

        public T Show(bool isVisible)
        {
            element.IsVisible = isVisible;
            return element;
        }
    }

    private static Edges Changed(Edges old, int? top, int? bottom, int? left, int? right) =>
        new(left ?? old.Left, top ?? old.Top, right ?? old.Right, bottom ?? old.Bottom);
}

/// <summary>How an element looks, apart from where it stands: taken from one to be given to another.</summary>
public readonly record struct StyleSnapshot(
    Length Width, Length Height, Edges Padding, Edges Margin,
    bool IsVisible, float Opacity, Color Tint, Vector2 Shift, Vector2 Scale, float Angle);
