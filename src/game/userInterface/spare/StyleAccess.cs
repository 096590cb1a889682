namespace userInterface;

/// <summary>
/// Fluent API for the look of elements, as in <c>label.Fill().Padding(8).Show(false)</c>. Sizes are in canvas units. Not used by the game.
/// </summary>
public static class StyleAccess
{
    extension(Element element)
    {
        public StyleSnapshot Capture()
        {
            Element copy = element switch
            {
                Label label => new Label("", label.Style),
                Image => new Image(),
                Button => new Button(),
                _ => new Element(),
            };
            return new StyleSnapshot(copy.CopyLookOf(element));
        }
    }

    extension(Label label)
    {
        public Label MaxWidth(int units)
        {
            label.MaxWidth = units;
            return label;
        }

        /// <summary>Sets whether long lines wrap.</summary>
        public Label WhiteSpace(bool wraps)
        {
            label.Wraps = wraps;
            return label;
        }

        public Label Multiline(bool isOn)
        {
            label.MaxLines = isOn ? int.MaxValue : 1;
            return label;
        }

        /// <summary>Sets one of the theme's text styles, such as "small".</summary>
        public Label AddClass(string name)
        {
            label.Style = Stage.Current.Theme.Style(name);
            return label;
        }
    }

    extension(Image image)
    {
        /// <summary>Sets one of the theme's pictures, such as "panel".</summary>
        public Image AddClass(string name)
        {
            image.Source = Stage.Current.Theme.Picture(name);
            return image;
        }
    }

    extension(Button button)
    {
        /// <summary>Sets one of the theme's button looks, such as "button-main".</summary>
        public Button AddClass(string name)
        {
            button.Look = Stage.Current.Theme.Look(name);
            return button;
        }
    }

    extension<T>(T element) where T : Element
    {
        public T Apply(StyleSnapshot style) => element.CopyLookOf(style.Template);

        /// <summary>Lets the element take all remaining space.</summary>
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

        /// <summary>Sets the padding on the given sides only.</summary>
        public T Padding(int? top = null, int? bottom = null, int? left = null, int? right = null)
        {
            element.Padding = WithSides(element.Padding, top, bottom, left, right);
            return element;
        }

        /// <summary>Sets the margin on the given sides only.</summary>
        public T Margin(int? top = null, int? bottom = null, int? left = null, int? right = null)
        {
            element.Margin = WithSides(element.Margin, top, bottom, left, right);
            return element;
        }

        /// <summary>Anchors the element to the given edges of its parent, at these distances.</summary>
        public T Offsets(int? top = null, int? bottom = null, int? left = null, int? right = null)
        {
            Anchor old = element.Anchor.IsSet ? element.Anchor : element.Parent?.Align ?? default;
            (float edgeX, element.X) = GetEdgeDistance(left, right, old.X, element.X);
            (float edgeY, element.Y) = GetEdgeDistance(top, bottom, old.Y, element.Y);
            element.Anchor = new Anchor(edgeX, edgeY);
            return element;
        }

        /// <summary>Sets whether the element receives pointer events.</summary>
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

        /// <summary>Copies the look of another element, as far as both have the same properties.</summary>
        private T CopyLookOf(Element other)
        {
            element.Width = other.Width;
            element.Height = other.Height;
            element.Padding = other.Padding;
            element.Margin = other.Margin;
            element.Anchor = other.Anchor;
            element.X = other.X;
            element.Y = other.Y;
            element.Align = other.Align;
            element.IsVisible = other.IsVisible;
            element.Order = other.Order;
            element.Opacity = other.Opacity;
            element.Tint = other.Tint;
            element.Shift = other.Shift;
            element.Scale = other.Scale;
            element.Angle = other.Angle;
            element.Pivot = other.Pivot;
            if (element is Image image && other is Image otherImage) image.Source = otherImage.Source;
            if (element is Button button && other is Button otherButton) button.Look = otherButton.Look;
            if (element is Label label && other is Label otherLabel) CopyTextStyle(otherLabel, label);
            return element;
        }
    }

    private static void CopyTextStyle(Label from, Label to)
    {
        to.Style = from.Style;
        to.LongStyle = from.LongStyle;
        to.LinesBeforeShrink = from.LinesBeforeShrink;
        to.TextAlign = from.TextAlign;
        to.Wraps = from.Wraps;
        to.MaxWidth = from.MaxWidth;
        to.MaxLines = from.MaxLines;
    }

    private static Edges WithSides(Edges old, int? top, int? bottom, int? left, int? right) =>
        new(left ?? old.Left, top ?? old.Top, right ?? old.Right, bottom ?? old.Bottom);

    /// <summary>
    /// Returns the edge that the element is anchored to, 0 for the left or upper one and 1 for the other, and the distance from it.
    /// Without a new distance, the old edge and distance stay.
    /// </summary>
    private static (float Edge, float Distance) GetEdgeDistance(int? fromStart, int? fromEnd, float oldEdge, float oldDistance)
    {
        if (fromStart is { } startDistance) return (0, startDistance);
        if (fromEnd is { } endDistance) return (1, -endDistance);

        return (oldEdge, oldDistance);
    }
}

/// <summary>The look of an element, captured to apply it to others. Not used by the game.</summary>
public readonly struct StyleSnapshot
{
    internal StyleSnapshot(Element template) => Template = template;

    internal Element Template { get; }
}
