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
    private const int ScancodeA = 4, ScancodeZ = 29;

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

    // Letters and digits are identified by the character on the key, other keys by their position plus 0x40000000. On keyboards
    // with another alphabet, such as Russian or Arabic, letters are identified by their position, too.
    private static Key? KeyOf(in Sdl.Event sdlEvent) => sdlEvent.Keycode switch
    {
        >= 'a' and <= 'z' and var letter => Key.A + (letter - 'a'),
        > 0x7F and < 0x40000000 when sdlEvent.Scancode is >= ScancodeA and <= ScancodeZ => Key.A + (sdlEvent.Scancode - ScancodeA),
        >= '0' and <= '9' and var digit => Key.D0 + (digit - '0'),
        >= 0x40000059 and <= 0x40000061 and var digit when sdlEvent.HasNumLock => Key.D1 + (digit - 0x40000059),
        >= 0x4000003A and <= 0x40000045 and var function => Key.F1 + (function - 0x4000003A),
        '\r' or 0x40000058 => Key.Enter,
        '\e' => Key.Escape,
        '\t' => Key.Tab,
        ' ' => Key.Space,
        '\b' => Key.Backspace,
        0x7F => Key.Delete,
        0x4000004A => Key.Home,
        0x4000004B => Key.PageUp,
        0x4000004D => Key.End,
        0x4000004E => Key.PageDown,
        0x4000004F => Key.Right,
        0x40000050 => Key.Left,
        0x40000051 => Key.Down,
        0x40000052 => Key.Up,
        0x400000E0 or 0x400000E4 => Key.Control,
        0x400000E1 or 0x400000E5 => Key.Shift,
        0x400000E2 or 0x400000E6 => Key.Alt,
        0x400000E3 or 0x400000E7 when OperatingSystem.IsMacOS() => Key.Control, // the key for copying on a Mac
        _ => null,
    };
}
