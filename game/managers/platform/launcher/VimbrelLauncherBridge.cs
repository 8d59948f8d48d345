using System;
using System.Collections.Generic;
using System.Globalization;
using System.Threading.Tasks;
using Engine;
using Quenby.Launcher;
using QuenbyCore.Utility;
using Version = QuenbyCore.Versioning.Version;

/// <summary>
/// Shows the launcher with its news after the splash screen, in builds that enable news and specify a server. The next scene opens when the
/// launcher returns control.
/// </summary>
public sealed class VimbrelLauncherBridge : Component, ILauncherBridge
{
    /// <summary>Metadata key for the address of the content server. "./play -news ADDRESS" uses a different server.</summary>
    public const string ServerKey = "QuenbyLauncherServer";

    private const string ServerSwitch = "-news";

    /// <summary>The server's folder for launchers of this type.</summary>
    private const string ServerFolder = "/v2";

    /// <summary>Maximum time in seconds to wait for the launcher before the game continues without news.</summary>
    private const float MostWaiting = LauncherController.TIME_OUT;

    /// <summary>Metadata key that enables news in this build if its value is true.</summary>
    public string activationKey = "QuenbyLauncher";

    /// <summary>The launcher's screen; inactive in builds without news.</summary>
    public SceneObject? screen;

    private bool awaken;
    private SplashScreen? splashScreen;
    private Action? activateNews;
    private bool hasInvokedActivate;
    private Action? nextLevelCallback;
    private float waitsUntil;

    /// <summary>Raised when the launcher should show its news. Handlers that subscribe after that are called immediately.</summary>
    public event Action? ActivateNews
    {
        add
        {
            activateNews += value;
            if (hasInvokedActivate) value?.Invoke();
        }
        remove => activateNews -= value;
    }

    public event Action<InputNavigation>? Navigate;

    public HashSet<string> Tags { get; } = [];
    public CultureInfo Language { get; private set; } = CultureInfo.InvariantCulture;
    public string ServerPath { get; private set; } = "";
    public AudioVolumes AudioVolumes { get; private set; }
    public ILinkParser LinkParser => new VimbrelLauncherLinkParser();
    public bool IsLauncherEnabled => Tags.Contains(activationKey) && ServerAddress.Length > 0;

    private static string ServerAddress =>
        CommandLineArgumentUtility.TryGetValueAfterArgument<string>(ServerSwitch, out var asked) ? asked
            : Version.Metadata.TryGetValue<string>(ServerKey, out var known) ? known : "";

    public async Task<ILauncherBridge> Initialize()
    {
        SetUp();
        var setting = await RemoteSetting.Create(fallbackPath: ServerAddress.TrimEnd('/') + ServerFolder);
        var options = SaveManager.Configuration;
        Language = VimbrelLanguageToCulture(options.Language);
        AudioVolumes = new AudioVolumes(options.VolumeMusic * options.VolumeMaster, options.VolumeSFX * options.VolumeMaster);
        Tags.UnionWith(setting.Tags);
        ServerPath = setting.ServerPath;
        return this;
    }

    public void ReturnToGame()
    {
        InputManager.QuenbyNewsActive = false;
        nextLevelCallback?.Invoke();
        // Cleared only after the callback has succeeded, because the launcher calls this method again after an error.
        nextLevelCallback = null;
    }

    /// <summary>Adds the keys of all build metadata whose value is a string or true.</summary>
    public static void SetLocalTags(HashSet<string> tags)
    {
        foreach (var key in Version.Metadata.Lookup.Keys)
            if (Version.Metadata.TryGetValue(key, out var value) && value is string or true) tags.Add(key);
    }

    public static CultureInfo VimbrelLanguageToCulture(Language lang)
    {
        var name = lang switch
        {
            global::Language.Danish => "da",
            global::Language.French => "fr",
            global::Language.Italian => "it",
            global::Language.German => "de",
            global::Language.Spanish => "es",
            global::Language.Arabic => "ar",
            global::Language.Japanese => "ja",
            global::Language.Korean => "ko",
            global::Language.Polish => "pl",
            global::Language.Portuguese => "pt",
            global::Language.Russian => "ru",
            global::Language.ChineseSimplified => "zh-Hans",
            global::Language.ChineseTraditional => "zh-Hant",
            global::Language.Turkish => "tr",
            global::Language.Ukrainian => "uk",
            global::Language.Indonesian => "id",
            global::Language.Malay => "ms",
            global::Language.Farsi => "fa",
            _ => "en",
        };
        try
        {
            return CultureInfo.GetCultureInfo(name);
        }
        catch (CultureNotFoundException)
        {
            return CultureInfo.InstalledUICulture;
        }
    }

    protected override void OnCreated() => SetUp();

    protected override void OnFrame()
    {
        if (nextLevelCallback is not null && activateNews is null && Time.SinceStart > waitsUntil)
        {
            this.Warning("The news screen didn't respond in time. The game continues without it.");
            ReturnToGame();
        }

        Relay(InputManager.MenuAction);
    }

    private void SetUp()
    {
        if (awaken) return;
        awaken = true;
        SetLocalTags(Tags);
        splashScreen = SceneObject.FindFirst<SplashScreen>();
        if (!splashScreen.Exists() || !IsLauncherEnabled) return;
        splashScreen.OnComplete = SplashScreenTakeover;
        screen.OrNull()?.SetActive(true);
    }

    private void SplashScreenTakeover(Action nextLevelCallback)
    {
        if (hasInvokedActivate)
        {
            nextLevelCallback();
            return;
        }

        this.nextLevelCallback = nextLevelCallback;
        waitsUntil = Time.SinceStart + MostWaiting;
        InputManager.QuenbyNewsActive = true;
        hasInvokedActivate = true;
        activateNews?.Invoke();
    }

    /// <summary>Forwards all menu buttons pressed in this frame. The launcher decides whether to react.</summary>
    private void Relay(MenuAction menu)
    {
        if (Navigate is not { } hear) return;
        if (menu.Left.WasPressed) hear(InputNavigation.Left);
        if (menu.Right.WasPressed) hear(InputNavigation.Right);
        if (menu.Down.WasPressed) hear(InputNavigation.Down);
        if (menu.Up.WasPressed) hear(InputNavigation.Up);
        if (menu.Select.WasPressed) hear(InputNavigation.Select);
        if (menu.Back.WasPressed) hear(InputNavigation.Back);
    }
}
