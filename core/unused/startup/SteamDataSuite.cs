using System;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Persistence;
using Version = QuenbyCore.Versioning.Version;

/// <summary>Tells an attribution service once a device and tracking key that the game was started, in builds
/// whose metadata holds such a key.</summary>
public sealed class SteamDataSuite : IAssetInitializer
{
    public const string PLAYER_PREF_KEY = "steamDataSuiteSuccess";
    public const string PLAYER_PREF_KEY_HASH = "steamDataSuiteKeyHash";

    private const string MetadataKey = "SteamDataSuiteKey";
    private const string TrackingKey = "{TrackingKey}";
    private const string ApiPath = "/ca/" + TrackingKey + "/";

    /// <summary>The service's scheme and host belong to the build, like the key.</summary>
    private static string ApiUrl => ResourcesStorage.GetStorage("Storage").GetString("SteamDataSuite.apiBaseAddress", "")!.Trim() + ApiPath;

    public async Task<AssetInitializationResult> Initialize(AssetManagerData data)
    {
        if (!Version.Metadata.TryGetValue<string>(MetadataKey, out var key))
            return new AssetInitializationResult(this, AssetResultCode.Ignore);
        return new AssetInitializationResult(this, await HandleFormPost(key) ? AssetResultCode.Success : AssetResultCode.Failure);
    }

    /// <summary>True when the service knows of this device and key, from now or from an earlier start.</summary>
    public static async Task<bool> HandleFormPost(string key)
    {
        // A hash of our own: the runtime's differs in every run.
        var hash = NameHash.Of(key);
        if (Preferences.Has(PLAYER_PREF_KEY) && Preferences.GetInt(PLAYER_PREF_KEY_HASH) == hash) return true;
        var answer = await Http.PostEmptyForm(ApiUrl.Replace(TrackingKey, Uri.EscapeDataString(key), StringComparison.Ordinal));
        if (answer is not { Error: null, Status: 200 }) return false;
        Preferences.SetInt(PLAYER_PREF_KEY, 1);
        Preferences.SetInt(PLAYER_PREF_KEY_HASH, hash);
        Preferences.Flush();
        return true;
    }
}
