namespace tovarine.util;

/// <summary>Dresses an element in a chain, as in <c>label.Fill().Padding(8).Show(false)</c>. Sizes are units of the canvas.</summary>
public static class StyleAccess
{
    extension(Element element)
    {
        public StyleSnapshot Capture() => new(
            element.Width, element.Height, element.Padding, element.IsVisible, element.Opacity, element.Tint,
            element.Shift, element.Scale, element.Angle);
    }

    extension<T>(T element) where T : Element
    {
        public T Apply(StyleSnapshot style)
        {
            (element.Width, element.Height, element.Padding) = (style.Width, style.Height, style.Padding);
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
            Edges old = element.Padding;
            element.Padding = new Edges(left ?? old.Left, top ?? old.Top, right ?? old.Right, bottom ?? old.Bottom);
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
}
