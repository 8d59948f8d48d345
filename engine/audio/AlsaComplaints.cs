using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Suppresses the error messages that the ALSA library prints when there is no sound card. The game logs a single warning instead.
/// </summary>
internal static unsafe class AlsaComplaints
{
    public static void Silence()
    {
        if (!System.OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libasound.so.2", out var library)) return;
        if (NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler))
            _ = ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)setHandler)(&Hear);
    }

    // Replaces ALSA's error handler, so that ALSA prints no messages. The C calling convention allows omitting the handler's parameters.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Hear()
    {
    }
}
