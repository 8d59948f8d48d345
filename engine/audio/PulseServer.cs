using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Checks the PulseAudio server, because SDL's driver crashes if the server loses its last output device. The default module "always-sink"
/// prevents this by adding a silent device.
/// </summary>
internal static unsafe class PulseServer
{
    private const string Library = "libpulse.so.0";
    private const int ContextReady = 4;
    private const int OperationRunning = 0;

    /// <summary>Returns whether a sound server is running that has no output device, or could lose its last one.</summary>
    public static bool MayLackOutput()
    {
        if (!System.OperatingSystem.IsLinux() || !NativeLibrary.TryLoad(Library, out _)) return false;
        var loop = pa_mainloop_new();
        var context = pa_context_new(pa_mainloop_get_api(loop), "Vimbrel");
        var isConnected = pa_context_connect(context, null, 0, null) >= 0;
        while (isConnected && pa_context_get_state(context) < ContextReady) isConnected = pa_mainloop_iterate(loop, 1, null) >= 0;
        var mayLack = false;
        if (isConnected && pa_context_get_state(context) == ContextReady)
        {
            var hasSilentDevice = false;
            var question = pa_context_get_module_info_list(context, &HearOfModule, &hasSilentDevice);
            while (pa_operation_get_state(question) == OperationRunning && pa_mainloop_iterate(loop, 1, null) >= 0)
            {
            }

            pa_operation_unref(question);
            mayLack = !hasSilentDevice;
        }

        pa_context_disconnect(context);
        pa_context_unref(context);
        pa_mainloop_free(loop);
        return mayLack;
    }

    // Called for each module of the server. The description starts with the module's index and name.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void HearOfModule(void* context, nint* module, int isLast, bool* hasSilentDevice)
    {
        if (isLast == 0 && Marshal.PtrToStringUTF8(module[1]) == "module-always-sink") *hasSilentDevice = true;
    }

    [DllImport(Library)]
    private static extern void* pa_mainloop_new();

    [DllImport(Library)]
    private static extern void* pa_mainloop_get_api(void* loop);

    [DllImport(Library)]
    private static extern int pa_mainloop_iterate(void* loop, int waits, int* result);

    [DllImport(Library)]
    private static extern void pa_mainloop_free(void* loop);

    [DllImport(Library)]
    private static extern void* pa_context_new(void* api, [MarshalAs(UnmanagedType.LPUTF8Str)] string name);

    [DllImport(Library)]
    private static extern int pa_context_connect(void* context, byte* server, int flags, void* spawning);

    [DllImport(Library)]
    private static extern int pa_context_get_state(void* context);

    [DllImport(Library)]
    private static extern void* pa_context_get_module_info_list(void* context,
        delegate* unmanaged[Cdecl]<void*, nint*, int, bool*, void> hear, void* data);

    [DllImport(Library)]
    private static extern int pa_operation_get_state(void* operation);

    [DllImport(Library)]
    private static extern void pa_operation_unref(void* operation);

    [DllImport(Library)]
    private static extern void pa_context_disconnect(void* context);

    [DllImport(Library)]
    private static extern void pa_context_unref(void* context);
}
