using System;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;

namespace QuenbyCore.Platforms.GoogleStadia;

/// <summary>Stands where that service would be prepared.</summary>
public sealed class GoogleStadiaManager : IAssetInitializer
{
    static GoogleStadiaManager() => CleanStart.Register(static () => OnStreamSuspended = null);

    /// <summary>The picture is no longer sent (true), or again.</summary>
    public static Action<bool>? OnStreamSuspended { get; set; }

    public static bool IsKeyboardConnected { get; set; }

    public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
        Task.FromResult(new AssetInitializationResult(this, null, AssetResultCode.Ignore));
}
