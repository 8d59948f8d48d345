/*
 * Keeps the SDK object and the account values that OriginAchievements sends with its requests in
 * static state. The connection runs through two responses: OnReceiveProfileData stores the name
 * and persona and requests the game information, then OnReceiveGameInfo completes Connection,
 * applies the client's language and starts to follow scene loads for the presence text. An error
 * in either response completes Connection as a failure. Initialize takes no part in this and
 * returns an Ignore result at once.
 */
using System;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.LegacyManagers;
using QuenbyCore.Utility;

namespace QuenbyCore.Platforms;

/// <summary>Would connect the game to the store's client. Unused in this build.</summary>
[DefaultNiceness(50)]
public sealed class OriginManager : IAssetInitializer
{
    public const int TIMEOUT = 5000;

    private static readonly SafeAction<bool> onIGOChange = new();
    private static ulong? personaId;

    /// <summary>
    /// Completed through TrySetResult, so the first result stands and later ones are ignored
    /// instead of throwing.
    /// </summary>
    private readonly TaskCompletionSource<AssetInitializationResult> tcs = new();

    /// <summary>
    /// Static values outlive a manager object, so they are emptied here together; a new static
    /// field with session data belongs in this list too.
    /// </summary>
    static OriginManager() => CleanStart.Register(static () =>
    {
        onIGOChange.Clear();
        personaId = null;
        OriginSDK = null;
        (ProductId, ProfileName, AchievementCode) = ("", "", "");
    });

    /// <summary>Raised when the store's overlay is opened (true) or closed (false).</summary>
    public static event Action<bool> OnIGOChange
    {
        add => onIGOChange.Subscribe(value);
        remove => onIGOChange.Unsubscribe(value);
    }

    public static SDK? OriginSDK { get; set; }
    public static string ProductId { get; set; } = "";
    public static string ProfileName { get; set; } = "";
    public static string AchievementCode { get; set; } = "";
    /// <summary>
    /// Comparing with true turns a missing SDK object, which yields null, into false.
    /// </summary>
    public static bool Initialized => OriginSDK?.IsConnected == true;
    public static ulong UserId => OriginSDK?.DefaultUser ?? 0;
    /// <summary>
    /// The persona from the profile comes first, then the client's default, then 0 without an SDK
    /// object. A profile without a persona also leads to the default.
    /// </summary>
    public static ulong PersonaId => personaId ?? OriginSDK?.DefaultPersona ?? 0;
    public static string ContentId => OriginSDK?.ContentId ?? "";
    public static string OriginVersion => OriginSDK?.OriginVersion ?? "";

    /// <summary>The result of the connection to the store's client. Never completes without a connection.</summary>
    public Task<AssetInitializationResult> Connection => tcs.Task;

    public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
        Task.FromResult(new AssetInitializationResult(this, AssetResultCode.Ignore));

    public static void HandleApplicationQuit() => OriginSDK?.Shutdown();
    public static void HandleIGOEvent(IGOEventT change) => onIGOChange.Invoke(change.State == IGOStateT.UP);

    public static void ClientDisconnected()
    {
    }

    /// <summary>
    /// Responses can arrive on another thread, so the work is handed to the main thread.
    /// </summary>
    public void OnReceiveProfileData(GetProfileResponseT response, OriginErrorT err) => ThreadManager.ExecuteInMainThread(() =>
    {
        if (err != OriginErrorT.ORIGIN_SUCCESS)
        {
            Fail($"Origin profile [{err}]!");
            return;
        }

        (ProfileName, personaId) = (response.Persona, response.PersonaId);
        // Without an SDK object the chain ends here and Connection stays pending.
        OriginSDK?.GetAllGameInfo(TIMEOUT, OnReceiveGameInfo);
    });

    public void OnReceiveGameInfo(GetAllGameInfoResponseT response, OriginErrorT err) => ThreadManager.ExecuteInMainThread(() =>
    {
        if (err != OriginErrorT.ORIGIN_SUCCESS)
        {
            Fail($"GameInfo: {err}");
            return;
        }

        tcs.TrySetResult(new AssetInitializationResult(this, AssetResultCode.Success));
        ApplyLanguage(response.InstalledLanguage);
        // Subscribed only after success, so scenes loaded before this don't set the presence
        // through this handler.
        Scenes.Loaded += HandleSceneLoaded;
    });

    /// <summary>Applies the language of the store's client, unless the player has chosen one.</summary>
    public static void ApplyLanguage(string language)
    {
        var option = SaveManager.Configuration.Language;
        // A saved choice must survive, so the client's language is used only while none is saved.
        if (option.HasSavedValue) return;
        option.Value = ParseOriginLanguage(language);
        option.Save();
    }

    /// <summary>
    /// Only underscores separate the parts. "zh_Hans_CN" becomes "zh", "hans", "cn" and gives
    /// ChineseSimplified, while "pt_BR" needs just its first part. A bare "zh", an empty text or an
    /// unlisted language gives English.
    /// </summary>
    public static Language ParseOriginLanguage(string text) =>
        text.ToLowerInvariant().Replace(" ", "", StringComparison.Ordinal).Trim().Split('_') switch
    {
        ["da", ..] => Language.Danish,
        ["fr", ..] => Language.French,
        ["it", ..] => Language.Italian,
        ["de", ..] => Language.German,
        ["es", ..] => Language.Spanish,
        ["ar", ..] => Language.Arabic,
        ["ja", ..] => Language.Japanese,
        ["ko", ..] => Language.Korean,
        ["pl", ..] => Language.Polish,
        ["pt", ..] => Language.Portuguese,
        ["ru", ..] => Language.Russian,
        ["tr", ..] => Language.Turkish,
        ["zh", "hans" or "cn", ..] => Language.ChineseSimplified,
        ["zh", "hant" or "tw", ..] => Language.ChineseTraditional,
        _ => Language.English,
    };

    /// <summary>Shows the name of the current level to the player's friends.</summary>
    public static void HandleSceneLoaded(Scene scene, SceneLoadMode mode)
    {
        var name = SceneManager.GetSceneName(SceneManager.GetSceneIdentifier(scene));
        // A scene without a name clears the presence, whereas a name without a translation leaves
        // the previous text in place.
        if (name is null) SetPresence("");
        else if (LocalizationManager.Get(name) is { Length: > 0 } translated) SetPresence(translated);
    }

    /// <summary>
    /// Text is put in brackets, but an empty description is sent as empty text, not as "()". The
    /// response is ignored.
    /// </summary>
    public static void SetPresence(string description) => OriginSDK?.SetPresence(
        UserId, PresenceT.INGAME, description.Length > 0 ? $"({description})" : "", DeviceInfo.ProductName, null, TIMEOUT,
        static (_, _) => { });

    public override string ToString() => nameof(OriginManager);

    private void Fail(string message) => tcs.TrySetResult(new AssetInitializationResult(this, message, AssetResultCode.Failure));
}
