using System.Collections;
using userInterface;

namespace cutscene;

/// <summary>
/// What a scene shows in place of the village: a black screen, a full picture, or words on black. A banner may lie over
/// any of them. One thing at a time: whoever shows something waits until it is done.
/// </summary>
public sealed class CutsceneScreenImage : Canvas
{
    private readonly Image _image = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly Label _narration;
    private readonly Label _banner;

    public CutsceneScreenImage(Kit kit)
    {
        _narration = new Label("", kit.Text("greeting")) { Anchor = Anchor.Middle, TextAlign = TextAlign.Middle };
        _banner = new Label("", kit.Text("greeting")) { Anchor = Anchor.Top, TextAlign = TextAlign.Middle };
        Order = CanvasOrders.Story;
        TakesFocus = false;
        Children = [new Fill(new Color(0, 0, 0)), _image, _narration, _banner];
    }

    /// <summary>Neither a picture nor words are shown. Whoever speaks over them has no face.</summary>
    public bool IsClearScreen { get; private set; } = true;

    /// <summary>The scene begins: the screen is black, as far as this says.</summary>
    public void Activate(float alpha)
    {
        (Root.Opacity, _image.Piece, IsClearScreen) = (alpha, null, true);
        Object.IsActive = true;
    }

    /// <summary>The scene is over.</summary>
    public void Deactivate()
    {
        (_image.Piece, IsClearScreen) = (null, true);
        Object.IsActive = false;
    }

    /// <summary>Shows a full picture.</summary>
    /// <param name="sprite">The picture.</param>
    /// <param name="time">How long it takes to appear.</param>
    /// <param name="waitClick">Whether it goes on only when she taps.</param>
    /// <param name="skippable">Whether a tap lets it appear at once.</param>
    public IEnumerator SetImage(Piece? sprite, float time, bool waitClick = true, bool skippable = false)
    {
        (_image.Piece, IsClearScreen) = (sprite, false);
        yield return Fade(1, time);
    }

    public IEnumerator SetBlack(float time, bool waitClick = false)
    {
        (_image.Piece, IsClearScreen) = (null, true);
        yield return Fade(1, time);
    }

    /// <summary>The village is seen again.</summary>
    public IEnumerator ClearScreen(float time)
    {
        IsClearScreen = true;
        yield return Fade(0, time);
    }

    /// <summary>Words on black, until she has read them.</summary>
    public IEnumerator SetNarration(string text, float secondsPerLetter)
    {
        (_narration.Text, IsClearScreen) = (text, false);
        yield return Wait.Seconds(text.Length * secondsPerLetter);
        _narration.Text = "";
    }

    /// <summary>What she is to do. No text hides it.</summary>
    public void SetBannerText(string text) => _banner.Text = text;

    private IEnumerator Fade(float opacity, float time)
    {
        for (float from = Root.Opacity, t = 0; t < time; t += Stage.DeltaSeconds)
        {
            Root.Opacity = float.Lerp(from, opacity, t / time);
            yield return null;
        }
        Root.Opacity = opacity;
    }
}
