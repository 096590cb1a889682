namespace engine;

/// <summary>The clipboard that all programs share.</summary>
internal sealed class WindowClipboard : Clipboard
{
    public override string Text { get => Sdl.ClipboardText; set => Sdl.ClipboardText = value; }
}
