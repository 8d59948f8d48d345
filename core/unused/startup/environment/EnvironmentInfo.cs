using System;
using System.Security.Cryptography;
using System.Text;

namespace QuenbyCore.CoreEnvironment;

/// <summary>A machine, its user and the game, for reports.</summary>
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

    /// <summary>What stays the same when the player changes the language or the display.</summary>
    public string GetContent() => string.Join(
        ' ', PlatformIdentifier, DeviceIdentifier, OperatingSystem, DeviceModel, Processor, Ram, GraphicsDevice, UserIdentifier,
        ProductName, ProductVersion, EngineVersion);

    /// <summary>A fingerprint of the content that tells machines apart; it protects nothing.</summary>
    public string GetHash() => BitConverter.ToString(MD5.HashData(Encoding.UTF8.GetBytes(GetContent())));
}
