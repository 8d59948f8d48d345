using System.Globalization;
using Engine;

namespace QuenbyCore.CoreEnvironment;

/// <summary>Describes the machine as short texts.</summary>
public static class Platform
{
    public const string PLATFORM_IDENTIFIER_FORMAT = "[{0}]{1}";
    public const string PLATFORM_IDENTIFIER_POSTFIX = "";

    public static string PlatformIdentifier => $"[{DeviceInfo.Platform}]{PLATFORM_IDENTIFIER_POSTFIX}";
    public static string DeviceIdentifier => DeviceInfo.DeviceId;
    public static string OperatingSystem => DeviceInfo.OperatingSystem;
    public static string SystemLanguage => DeviceInfo.Language;
    public static string DeviceModel => DeviceInfo.DeviceModel;
    public static string Processor =>
        $"{DeviceInfo.Processor} [{DeviceInfo.ProcessorCount} x {UnitFormatter.Hertz.FromMegaHertz(DeviceInfo.ProcessorMegahertz)}]";
    public static string Ram => UnitFormatter.Byte.FromMegaBytes(DeviceInfo.MemoryMegabytes);
    public static string GraphicsDevice =>
        $"{DeviceInfo.GraphicsDevice} [{UnitFormatter.Byte.FromMegaBytes(DeviceInfo.GraphicsMegabytes)}]";
    public static string Resolution =>
        string.Create(CultureInfo.InvariantCulture, $"{Display.Mode.Width} x {Display.Mode.Height} @ {Display.Mode.RefreshRate:0.##}Hz");
    public static string WindowSize => $"{Display.Width} x {Display.Height}";
}
