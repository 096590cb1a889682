using actor;
using userInterface;

namespace phone;

/// <summary>Shows Dinda's report about a villager. Three lines fit in.</summary>
internal sealed class DindaReport : Element
{
    private const string Detective = "Dinda";
    private const float HeadSize = 84;

    private readonly Label _label;

    public DindaReport(UITheme theme)
    {
        TextStyle style = theme.Style("small") with { Size = 28, LineHeight = 32 };
        _label = new Label("", style)
        {
            Width = Length.Fill,
            LongStyle = style with { LineHeight = 28 },
            LinesBeforeShrink = 2,
            MaxLines = 3,
        };
        Align = Anchor.Left;
        Children =
        [
            new Image(theme.Stage.Content.Get<ActorData>(Detective).RenderData.icon) { Width = HeadSize, Height = HeadSize },
            new Image(theme.Picture("bubble")) { X = 80, Width = 524, Padding = new Edges(44, 11, 18, 21), Children = [_label] },
        ];
    }

    /// <summary>The text of the report. The element is hidden if it is empty.</summary>
    public string Text
    {
        set
        {
            _label.Text = value;
            IsVisible = value != "";
        }
    }
}
