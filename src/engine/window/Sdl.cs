using System.Runtime.InteropServices;

namespace engine;

/// <summary>Functions of SDL, the window library below MonoGame, that MonoGame doesn't offer.</summary>
internal static unsafe partial class Sdl
{
    private const string Library = "SDL2";
    private const uint MessageBoxError = 0x10;
    private const int NumLockModifier = 0x1000;

    // The file has another name on each system. It must be the library that MonoGame has loaded.
    private static string LibraryFile
    {
        get
        {
            if (OperatingSystem.IsWindows()) return "SDL2.dll";
            return OperatingSystem.IsMacOS() ? "libSDL2-2.0.0.dylib" : "libSDL2-2.0.so.0";
        }
    }

    static Sdl() => NativeLibrary.SetDllImportResolver(typeof(Sdl).Assembly,
        static (name, assembly, path) => name == Library ? NativeLibrary.Load(LibraryFile, assembly, path) : 0);

    /// <summary>Sets the options that SDL needs before it opens a window.</summary>
    public static void SetHints()
    {
        // Otherwise, Windows draws the game in a low resolution and scales it up.
        SetHint("SDL_WINDOWS_DPI_AWARENESS", "permonitorv2");

        // Otherwise, if there is no display, SDL falls back to a driver without a window, and the game runs invisibly.
        if (OperatingSystem.IsLinux())
        {
            SetHint("SDL_VIDEODRIVER", Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null ? "x11" : "x11,wayland");
        }
    }

    /// <summary>Registers a listener that is called for each event as soon as it arrives.</summary>
    [LibraryImport(Library, EntryPoint = "SDL_AddEventWatch")]
    public static partial void AddEventWatch(delegate* unmanaged[Cdecl]<nint, Event*, int> listener, nint context);

    [LibraryImport(Library, EntryPoint = "SDL_DelEventWatch")]
    public static partial void RemoveEventWatch(delegate* unmanaged[Cdecl]<nint, Event*, int> listener, nint context);

    /// <summary>Checks for new events.</summary>
    [LibraryImport(Library, EntryPoint = "SDL_PumpEvents")]
    public static partial void PumpEvents();

    [LibraryImport(Library, EntryPoint = "SDL_GetWindowFlags")]
    public static partial WindowFlags GetWindowFlags(nint window);

    /// <summary>Opens a message box of the system, and waits until it is closed.</summary>
    public static void ShowError(string title, string text) => ShowMessageBox(MessageBoxError, title, text, 0);

    public static string ClipboardText
    {
        get
        {
            nint text = GetClipboardText();
            string copy = Marshal.PtrToStringUTF8(text) ?? "";
            Free(text);
            return copy;
        }
        set => SetClipboardText(value);
    }

    [LibraryImport(Library, EntryPoint = "SDL_GetClipboardText")]
    private static partial nint GetClipboardText();

    [LibraryImport(Library, EntryPoint = "SDL_SetClipboardText", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetClipboardText(string text);

    [LibraryImport(Library, EntryPoint = "SDL_free")]
    private static partial void Free(nint memory);

    [LibraryImport(Library, EntryPoint = "SDL_ShowSimpleMessageBox", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int ShowMessageBox(uint flags, string title, string text, nint window);

    [LibraryImport(Library, EntryPoint = "SDL_SetHint", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetHint(string name, string value);

    [Flags]
    public enum WindowFlags : uint { Minimized = 0x40 }

    public enum EventKind : uint
    {
        Window = 0x200,
        KeyDown = 0x300,
        KeyUp = 0x301,
        Text = 0x303,
        PointerMoved = 0x400,
        ButtonDown = 0x401,
        ButtonUp = 0x402,
        Wheel = 0x403,
    }

    /// <summary>
    /// Meaning of a key: the character on it, or its scancode plus 0x40000000. Letters of other alphabets than the Latin one are
    /// between <see cref="Delete"/> and <see cref="FirstScancode"/>.
    /// </summary>
    public enum KeyCode
    {
        Backspace = '\b',
        Tab = '\t',
        Enter = '\r',
        Escape = '\e',
        Space = ' ',
        D0 = '0',
        D9 = '9',
        A = 'a',
        Z = 'z',
        Delete = 0x7F,
        FirstScancode = 0x40000000,
        F1 = 0x4000003A,
        F12 = 0x40000045,
        Home = 0x4000004A,
        PageUp = 0x4000004B,
        End = 0x4000004D,
        PageDown = 0x4000004E,
        Right = 0x4000004F,
        Left = 0x40000050,
        Down = 0x40000051,
        Up = 0x40000052,
        NumPadEnter = 0x40000058,
        NumPad1 = 0x40000059,
        NumPad9 = 0x40000061,
        LeftControl = 0x400000E0,
        LeftShift = 0x400000E1,
        LeftAlt = 0x400000E2,
        LeftCommand = 0x400000E3,
        RightControl = 0x400000E4,
        RightShift = 0x400000E5,
        RightAlt = 0x400000E6,
        RightCommand = 0x400000E7,
    }

    public enum WindowEvent : byte { PointerLeft = 11, FocusLost = 13 }

    /// <summary>An event. Its kind determines which fields are valid.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 56)]
    public struct Event
    {
        [FieldOffset(0)] public EventKind Kind;
        [FieldOffset(12)] public WindowEvent Window;
        [FieldOffset(12)] public fixed byte Text[32];
        [FieldOffset(16)] public byte Button;
        [FieldOffset(16)] public int Scancode;
        [FieldOffset(18)] public byte Clicks;
        [FieldOffset(20)] public KeyCode KeyCode;
        [FieldOffset(20)] public int X;
        [FieldOffset(24)] public int Y;
        [FieldOffset(24)] public ushort KeyModifiers;
        [FieldOffset(32)] public float WheelNotches;

        /// <summary>Whether the number pad types digits. On a Mac, it always does.</summary>
        public readonly bool HasNumLock => OperatingSystem.IsMacOS() || (KeyModifiers & NumLockModifier) != 0;
    }
}
