using System;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;

namespace QuenbyCore.Platforms.GoogleStadia;

/// <summary>Placeholder for the initialization of this streaming service.</summary>
public sealed class GoogleStadiaManager : IAssetInitializer
{
    static GoogleStadiaManager() => CleanStart.Register(static () => OnStreamSuspended = null);

    /// <summary>Called with true when the video stream is suspended, and with false when it resumes.</summary>
    public static Action<bool>? OnStreamSuspended { get; set; }

    public static bool IsKeyboardConnected { get; set; }

    public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
        Task.FromResult(new AssetInitializationResult(this, null, AssetResultCode.Ignore));
}
