namespace engine;

/// <summary>The clipboard of the system.</summary>
internal sealed class WindowClipboard : Clipboard
{
    public override string Text { get => Sdl.ClipboardText; set => Sdl.ClipboardText = value; }
}
