/*
 * Offers a start-up step, a focus event and controller light calls that have no effect on the
 * console. Initialization completes at once with Ignore, and the light methods are empty. Nothing
 * here raises the focus event, but its subscribers are kept until they unsubscribe or CleanStart
 * clears them.
 */
using System;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Utility;

namespace QuenbyCore.Platforms.PS4;

/// <summary>Placeholder for the initialization of this console's services.</summary>
[DefaultNiceness(10)]
public sealed class PS4Manager : IAssetInitializer
{
    private static readonly SafeAction<bool> FocusStateChange = new();

    static PS4Manager() => CleanStart.Register(FocusStateChange.Clear);

    public static event Action<bool> OnFocusStateChange
    {
        add => FocusStateChange.Subscribe(value);
        remove => FocusStateChange.Unsubscribe(value);
    }

    public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
        Task.FromResult(new AssetInitializationResult(this, null, AssetResultCode.Ignore));

    public static void ResetControllerLight(int id)
    {
    }

    public static void SetControllerLight(int id, Color32 color)
    {
    }
}
