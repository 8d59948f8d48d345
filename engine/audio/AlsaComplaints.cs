using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Linux's sound library writes eight lines of its own to the terminal where there is no
/// sound card. The game says it in one.</summary>
internal static unsafe class AlsaComplaints
{
    public static void Silence()
    {
        if (!System.OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libasound.so.2", out var library)) return;
        if (NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler))
            _ = ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)setHandler)(&Hear);
    }

    // The library calls it with place, code and text; whoever is called may leave all of them where they are.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Hear()
    {
    }
}
