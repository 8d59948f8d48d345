using System;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Persistence;
using Version = QuenbyCore.Versioning.Version;

/// <summary>
/// Reports the game's first start on a device to an attribution service, once for each tracking key in the build's metadata.
/// </summary>
public sealed class SteamDataSuite : IAssetInitializer
{
    public const string PLAYER_PREF_KEY = "steamDataSuiteSuccess";
    public const string PLAYER_PREF_KEY_HASH = "steamDataSuiteKeyHash";

    private const string MetadataKey = "SteamDataSuiteKey";
    private const string TrackingKey = "{TrackingKey}";
    private const string ApiPath = "/ca/" + TrackingKey + "/";

    /// <summary>Address of the attribution service. Scheme and host come from the build's metadata.</summary>
    private static string ApiUrl => ResourcesStorage.GetStorage("Storage").GetString("SteamDataSuite.apiBaseAddress", "")!.Trim() + ApiPath;

    public async Task<AssetInitializationResult> Initialize(AssetManagerData data)
    {
        if (!Version.Metadata.TryGetValue<string>(MetadataKey, out var key))
            return new AssetInitializationResult(this, AssetResultCode.Ignore);
        return new AssetInitializationResult(this, await HandleFormPost(key) ? AssetResultCode.Success : AssetResultCode.Failure);
    }

    /// <summary>Returns true if the service has registered this device and key, now or earlier.</summary>
    public static async Task<bool> HandleFormPost(string key)
    {
        // The runtime's own string hash differs in every run.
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
