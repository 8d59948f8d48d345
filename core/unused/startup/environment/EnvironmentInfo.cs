using System;
using System.Security.Cryptography;
using System.Text;

namespace QuenbyCore.CoreEnvironment;

/// <summary>Describes the machine, the user and the game, for reports.</summary>
[Serializable]
public sealed record EnvironmentInfo(
    string PlatformIdentifier,
    string DeviceIdentifier,
    string OperatingSystem,
    string SystemLanguage,
    string DeviceModel,
    string Processor,
    string Ram,
    string GraphicsDevice,
    string Resolution,
    string UserIdentifier,
    string ProductName,
    string BuildGuid,
    string ProductVersion,
    string EngineVersion)
{
    public static EnvironmentInfo Create() => new(
        Platform.PlatformIdentifier,
        Platform.DeviceIdentifier,
        Platform.OperatingSystem,
        Platform.SystemLanguage,
        Platform.DeviceModel,
        Platform.Processor,
        Platform.Ram,
        Platform.GraphicsDevice,
        Platform.Resolution,
        User.UserIdentifier,
        Product.ProductName,
        Product.BuildGuid,
        Product.ProductVersion,
        Product.EngineVersion);

    /// <summary>
    /// Returns the information about the system as text, without the values that depend on the language or display settings.
    /// </summary>
    public string GetContent() => string.Join(
        ' ', PlatformIdentifier, DeviceIdentifier, OperatingSystem, DeviceModel, Processor, Ram, GraphicsDevice, UserIdentifier,
        ProductName, ProductVersion, EngineVersion);

    /// <summary>Returns a hash that identifies the machine. It isn't a security feature.</summary>
    public string GetHash() => BitConverter.ToString(MD5.HashData(Encoding.UTF8.GetBytes(GetContent())));
}
