using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace engine;

/// <summary>
/// Passes the player's input in the window to the stage. It handles each event in order, because MonoGame only reports whether a
/// button is down at the start of a frame, and so misses quick taps.
/// </summary>
internal sealed unsafe class WindowInput : IDisposable
{
    private const int LeftButton = 1;

    // Scancodes are positions on the keyboard, but the letters are numbered in alphabetical order.
    private const int ScancodeOfA = 4, ScancodeOfZ = 29;

    // Position for a pointer outside of the window, far from all elements.
    private static readonly Vector2 Outside = new(-100_000);

    private readonly Stage _stage;
    private readonly Input _input;
    private readonly GCHandle _handle;

    public WindowInput(Stage stage)
    {
        _stage = stage;
        _input = stage.Input;
        _handle = GCHandle.Alloc(this);
        Sdl.AddEventWatch(&OnEvent, GCHandle.ToIntPtr(_handle));
    }

    public void Dispose()
    {
        Sdl.RemoveEventWatch(&OnEvent, GCHandle.ToIntPtr(_handle));
        _handle.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int OnEvent(nint context, Sdl.Event* sdlEvent)
    {
        if (GCHandle.FromIntPtr(context).Target is not WindowInput window) return 0;
        try
        {
            window.Handle(in *sdlEvent);
        }
        catch (Exception error)
        {
            // An exception must not pass through native code.
            window._stage.Log.Exception(error, "the window's input");
        }
        return 0;
    }

    private void Handle(in Sdl.Event sdlEvent)
    {
        // The player is back. Not every desktop reports that the window has the focus again.
        if (sdlEvent.Kind is Sdl.EventKind.ButtonDown or Sdl.EventKind.KeyDown) _stage.IsSuspended = false;
        switch (sdlEvent.Kind)
        {
            case Sdl.EventKind.PointerMoved:
                _input.MovePointer(new Vector2(sdlEvent.X, sdlEvent.Y));
                break;
            case Sdl.EventKind.ButtonDown when sdlEvent.Button == LeftButton:
                _input.MovePointer(new Vector2(sdlEvent.X, sdlEvent.Y));
                _input.Press(isDouble: sdlEvent.Clicks > 1);
                break;
            case Sdl.EventKind.ButtonUp when sdlEvent.Button == LeftButton:
                _input.Release();
                break;
            case Sdl.EventKind.Wheel:
                _input.Scroll(sdlEvent.WheelNotches);
                break;
            case Sdl.EventKind.KeyDown when KeyOf(in sdlEvent) is { } key:
                _input.KeyDown(key);
                break;
            case Sdl.EventKind.KeyUp when KeyOf(in sdlEvent) is { } key:
                _input.KeyUp(key);
                break;
            case Sdl.EventKind.Text:
                fixed (byte* text = sdlEvent.Text) _input.Type(Marshal.PtrToStringUTF8((nint)text) ?? "");
                break;
            case Sdl.EventKind.Window when sdlEvent.Window == Sdl.WindowEvent.PointerLeft && !_input.IsPressed:
                _input.MovePointer(Outside); // else a button would stay highlighted
                break;
            case Sdl.EventKind.Window when sdlEvent.Window == Sdl.WindowEvent.FocusLost:
                _input.MovePointer(Outside); // ends a press or drag without a click
                _input.Release();
                break;
        }
    }

    private static Key? KeyOf(in Sdl.Event sdlEvent) => sdlEvent.KeyCode switch
    {
        >= Sdl.KeyCode.A and <= Sdl.KeyCode.Z and var letter => Key.A + (letter - Sdl.KeyCode.A),

        // On keyboards with another alphabet, such as Russian or Arabic, letters are identified by their scancode.
        > Sdl.KeyCode.Delete and < Sdl.KeyCode.FirstScancode when sdlEvent.Scancode is >= ScancodeOfA and <= ScancodeOfZ =>
            Key.A + (sdlEvent.Scancode - ScancodeOfA),
        >= Sdl.KeyCode.D0 and <= Sdl.KeyCode.D9 and var digit => Key.D0 + (digit - Sdl.KeyCode.D0),
        >= Sdl.KeyCode.NumPad1 and <= Sdl.KeyCode.NumPad9 and var digit when sdlEvent.HasNumLock => Key.D1 + (digit - Sdl.KeyCode.NumPad1),
        >= Sdl.KeyCode.F1 and <= Sdl.KeyCode.F12 and var function => Key.F1 + (function - Sdl.KeyCode.F1),
        Sdl.KeyCode.Enter or Sdl.KeyCode.NumPadEnter => Key.Enter,
        Sdl.KeyCode.Escape => Key.Escape,
        Sdl.KeyCode.Tab => Key.Tab,
        Sdl.KeyCode.Space => Key.Space,
        Sdl.KeyCode.Backspace => Key.Backspace,
        Sdl.KeyCode.Delete => Key.Delete,
        Sdl.KeyCode.Home => Key.Home,
        Sdl.KeyCode.End => Key.End,
        Sdl.KeyCode.PageUp => Key.PageUp,
        Sdl.KeyCode.PageDown => Key.PageDown,
        Sdl.KeyCode.Left => Key.Left,
        Sdl.KeyCode.Right => Key.Right,
        Sdl.KeyCode.Up => Key.Up,
        Sdl.KeyCode.Down => Key.Down,
        Sdl.KeyCode.LeftControl or Sdl.KeyCode.RightControl => Key.Control,
        Sdl.KeyCode.LeftShift or Sdl.KeyCode.RightShift => Key.Shift,
        Sdl.KeyCode.LeftAlt or Sdl.KeyCode.RightAlt => Key.Alt,

        // The key for copying on a Mac.
        Sdl.KeyCode.LeftCommand or Sdl.KeyCode.RightCommand when OperatingSystem.IsMacOS() => Key.Control,
        _ => null,
    };
}
