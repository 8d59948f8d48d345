using System;

namespace Engine;

/// <summary>What the game may know about the machine and itself. The window and its display are described by <see cref="GameWindow"/>.</summary>
public static class DeviceInfo
{
    /// <summary>"Windows", "Linux", "MacOS", "Android" or "IOS".</summary>
    public static string Platform => throw new NotImplementedException();

    /// <summary>False on desktops.</summary>
    public static bool IsHandheld => throw new NotImplementedException();

    /// <summary>Always the same on this device.</summary>
    public static string DeviceId => throw new NotImplementedException();

    public static string DeviceModel => throw new NotImplementedException();
    public static string OperatingSystem => throw new NotImplementedException();

    /// <summary>The English name of the system's language, such as "German".</summary>
    public static string Language => throw new NotImplementedException();

    /// <summary>Language and country, such as "de-AT".</summary>
    public static string Locale => throw new NotImplementedException();

    public static string Processor => throw new NotImplementedException();
    public static int ProcessorCount => throw new NotImplementedException();

    /// <summary>0 when unknown, as the other measures here.</summary>
    public static int ProcessorMegahertz => throw new NotImplementedException();

    public static int MemoryMegabytes => throw new NotImplementedException();
    public static string GraphicsDevice => throw new NotImplementedException();
    public static int GraphicsMegabytes => throw new NotImplementedException();
    public static string UserName => throw new NotImplementedException();
    public static string ProductName => throw new NotImplementedException();
    public static string ProductVersion => throw new NotImplementedException();
    public static string EngineVersion => throw new NotImplementedException();
}
