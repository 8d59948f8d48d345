using System;
using System.Collections.Generic;
using System.Globalization;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Information about the device and the program. See <see cref="Display"/> for the screen and <see cref="InputDevices"/> for gamepads.
/// </summary>
public static class DeviceInfo
{
    private const string DeviceIdKey = "DeviceId";

    /// <summary>The operating system: "Windows", "Linux", "MacOS", "Android" or "IOS".</summary>
    public static string Platform { get; } =
        System.OperatingSystem.IsAndroid() ? "Android" :
        System.OperatingSystem.IsIOS() ? "IOS" :
        System.OperatingSystem.IsWindows() ? "Windows" :
        System.OperatingSystem.IsMacOS() ? "MacOS" : "Linux";

    /// <summary>Whether the device is a phone or tablet.</summary>
    public static bool IsHandheld => Platform is "Android" or "IOS";

    /// <summary>A random identifier of this device, generated at the first start. Contains no information about the player.</summary>
    public static string DeviceId
    {
        get
        {
            if (Preferences.GetText(DeviceIdKey) is { Length: > 0 } known) return known;
            var id = Guid.NewGuid().ToString("N");
            // Preferences that can't be read yet may contain an identifier, which must not be overwritten.
            if (!Preferences.AreMissing) Preferences.SetText(DeviceIdKey, id);
            return id;
        }
    }

    public static string DeviceModel => Hardware.Model;
    public static string OperatingSystem => RuntimeInformation.OSDescription;

    /// <summary>The English name of the system's language, such as "German".</summary>
    public static string Language => !HasLanguage ? "English"
        : UserCulture.IsNeutralCulture ? UserCulture.EnglishName : UserCulture.Parent.EnglishName;

    /// <summary>The language and country of the system, such as "de-AT".</summary>
    public static string Locale => HasLanguage ? UserCulture.Name : "en-US";

    public static string Processor => Hardware.Processor;
    public static int ProcessorCount => Environment.ProcessorCount;

    /// <summary>Clock frequency of the processor in MHz; 0 if unknown.</summary>
    public static int ProcessorMegahertz => Hardware.ProcessorMegahertz;

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
    public static string GraphicsDevice => GameLoop.Host.Window?.GraphicsDevice ?? "none";

    /// <summary>Always 0, because OpenGL doesn't provide the size of the graphics memory.</summary>
    public static int GraphicsMegabytes => 0;

    public static string UserName => Environment.UserName;
    public static string ProductName => Program.GetCustomAttribute<AssemblyProductAttribute>()?.Product ?? Program.GetName().Name ?? "";
    public static string ProductVersion => VersionOf(Program);
    public static string EngineVersion => VersionOf(typeof(DeviceInfo).Assembly);

    /// <summary>The command line; the first entry is the name of the program.</summary>
    public static IReadOnlyList<string> CommandLine => GameLoop.Host.CommandLine;

    private static Assembly Program => Assembly.GetEntryAssembly() ?? typeof(DeviceInfo).Assembly;

    private static CultureInfo UserCulture => CultureInfo.CurrentUICulture;

    /// <summary>
    /// Whether the system has a language setting. If not, English is used. The names for this case are constants, because such a system may
    /// not have any language data.
    /// </summary>
    private static bool HasLanguage => !UserCulture.Equals(CultureInfo.InvariantCulture);

    private static string VersionOf(Assembly assembly)
    {
        // The build appends the revision after a plus sign.
        var version = assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "";
        return version.Split('+')[0];
    }
}
