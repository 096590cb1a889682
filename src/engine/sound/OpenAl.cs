using System.Runtime.InteropServices;

namespace engine;

/// <summary>Functions of OpenAL, the sound library under MonoGame, that MonoGame doesn't expose.</summary>
internal static unsafe partial class OpenAl
{
    private const string Library = "openal";

    // ALC_CONNECTED and AL_STOP_SOURCES_ON_DISCONNECT_SOFT.
    private const int Connected = 0x313;
    private const int StopSourcesOnDisconnect = 0x19AB;

    /// <summary>False if the device is gone, such as unplugged headphones.</summary>
    public static bool IsDeviceConnected
    {
        get
        {
            int isConnected = 1;
            GetIntegers(Device, Connected, 1, &isConnected);
            return isConnected != 0;
        }
    }

    private static nint Device => DeviceOf(GetCurrentContext());

    /// <summary>Pauses sounds while their device is gone. By default, all of them would end.</summary>
    public static void KeepSoundsOnDisconnect() => Disable(StopSourcesOnDisconnect);

    /// <summary>Continues on the system's current sound device, if there is one. May take a while.</summary>
    public static void ReopenDevice()
    {
        var reopen = (delegate* unmanaged[Cdecl]<nint, nint, nint, byte>)GetAddress(Device, "alcReopenDeviceSOFT");
        if (reopen is not null) reopen(Device, 0, 0); // without a device name and attributes
    }

    [LibraryImport(Library, EntryPoint = "alcGetCurrentContext")]
    private static partial nint GetCurrentContext();

    [LibraryImport(Library, EntryPoint = "alcGetContextsDevice")]
    private static partial nint DeviceOf(nint context);

    [LibraryImport(Library, EntryPoint = "alcGetIntegerv")]
    private static partial void GetIntegers(nint device, int name, int count, int* values);

    [LibraryImport(Library, EntryPoint = "alcGetProcAddress", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint GetAddress(nint device, string function);

    [LibraryImport(Library, EntryPoint = "alDisable")]
    private static partial void Disable(int capability);
}
