using System;
using System.Collections.Generic;
using System.Globalization;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What the game may know about the machine and itself. The screen is described by <see cref="Display"/>, gamepads by
/// <see cref="InputDevices"/>.</summary>
public static class DeviceInfo
{
    private const string DeviceIdKey = "DeviceId";

    /// <summary>"Windows", "Linux", "MacOS", "Android" or "IOS".</summary>
    public static string Platform { get; } =
        System.OperatingSystem.IsAndroid() ? "Android" :
        System.OperatingSystem.IsIOS() ? "IOS" :
        System.OperatingSystem.IsWindows() ? "Windows" :
        System.OperatingSystem.IsMacOS() ? "MacOS" : "Linux";

    /// <summary>False on desktops.</summary>
    public static bool IsHandheld => Platform is "Android" or "IOS";

    /// <summary>The same in every run on this device; it is made at the first start and tells nothing about the player.</summary>
    public static string DeviceId
    {
        get
        {
            if (Preferences.GetText(DeviceIdKey) is { Length: > 0 } known) return known;
            var id = Guid.NewGuid().ToString("N");
            // The known one may still come.
            if (!Preferences.AreMissing) Preferences.SetText(DeviceIdKey, id);
            return id;
        }
    }

    public static string DeviceModel => Hardware.Model;
    public static string OperatingSystem => RuntimeInformation.OSDescription;

    /// <summary>The English name of the system's language, such as "German".</summary>
    public static string Language => !HasLanguage ? "English"
        : UserCulture.IsNeutralCulture ? UserCulture.EnglishName : UserCulture.Parent.EnglishName;

    /// <summary>Language and country, such as "de-AT".</summary>
    public static string Locale => HasLanguage ? UserCulture.Name : "en-US";

    public static string Processor => Hardware.Processor;
    public static int ProcessorCount => Environment.ProcessorCount;

    /// <summary>0 when unknown, as the other measures here.</summary>
    public static int ProcessorMegahertz => Hardware.ProcessorMegahertz;

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
    public static string GraphicsDevice => GameLoop.Host.Window?.GraphicsDevice ?? "none";

    /// <summary>OpenGL does not tell.</summary>
    public static int GraphicsMegabytes => 0;

    public static string UserName => Environment.UserName;
    public static string ProductName => Program.GetCustomAttribute<AssemblyProductAttribute>()?.Product ?? Program.GetName().Name ?? "";
    public static string ProductVersion => VersionOf(Program);
    public static string EngineVersion => VersionOf(typeof(DeviceInfo).Assembly);

    /// <summary>What the program was started with; its own name comes first.</summary>
    public static IReadOnlyList<string> CommandLine => GameLoop.Host.CommandLine;

    private static Assembly Program => Assembly.GetEntryAssembly() ?? typeof(DeviceInfo).Assembly;

    private static CultureInfo UserCulture => CultureInfo.CurrentUICulture;

    /// <summary>A system without a language of its own speaks English. It may know no other by name, nor even that one.</summary>
    private static bool HasLanguage => !UserCulture.Equals(CultureInfo.InvariantCulture);

    private static string VersionOf(Assembly assembly)
    {
        // Builds append the revision after a plus sign.
        var version = assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "";
        return version.Split('+')[0];
    }
}
