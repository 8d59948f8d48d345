using System;
using Engine;
using QuenbyCore.Persistence;
using QuenbyCore.Utility;

/// <summary>Provides the game's texts in the player's language and raises an event when the language changes.</summary>
public sealed partial class LocalizationManager : Component
{
    private static readonly Singleton<LocalizationManager> Single = new(perScene: false, static manager => manager.Initialize());
    private static LanguageToFonts? languageToFonts;

    private readonly SafeAction onLanguageChanged = new();
    private ValueStore<Language>? languageConfig;
    private Language language;

    static LocalizationManager() => CleanStart.Register(static () =>
    {
        languageToFonts = null;
        keyMap.Clear();
        unknown.Clear();
    });

    public static LocalizationManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;

    public static Language Language
    {
        get => Instance.language;
        set => Instance.SetLanguage(value);
    }

    public static bool IsRightToLeftText => Locale.IsLanguageRightToLeft(Language);

    public static event Action OnLanguageChanged
    {
        add => Instance.onLanguageChanged.Subscribe(value);
        remove => Single.Current?.onLanguageChanged.Unsubscribe(value);
    }

    public static LanguageToFonts LanguageToFonts
    {
        get => languageToFonts.OrNull() ?? (languageToFonts = Resources.Get<LanguageToFonts>(nameof(LanguageToFonts))?.Copy()
            ?? throw new InvalidOperationException($"The resource {nameof(LanguageToFonts)} is missing."));
        set => languageToFonts = value;
    }

    public ValueStore<Language> LanguageConfig => languageConfig ??= SaveManager.Configuration.Language;

    public static void EnsureExistence() => Single.Ensure();

    public void SetLanguage(Language language)
    {
        if (language == this.language) return;
        this.language = language;
        try
        {
            onLanguageChanged.Invoke();
        }
        catch (Exception error)
        {
            // The new language stays selected even if an event handler fails, and the caller gets no exception.
            EngineLog.Exception(error, this);
        }
    }

    protected override void OnStart() => Single.Claim(this, "Localization Managers");

    private void Initialize()
    {
        Locale.EnsureExistence();
        language = LanguageConfig.Value;
        LanguageConfig.OnValueSaved += HandleLanguageSaved;
        Transform.SetParent(ManagerRoot.PersistentRoot);
    }

    // The fonts are loaded before the language changes, so that no text is shown in a font that lacks its characters.
    private async void HandleLanguageSaved(Language saved)
    {
        try
        {
            await LanguageToFonts.LoadBundleMapping(saved);
        }
        catch (Exception error)
        {
            this.Error("The language isn't changed, because the fonts of {0} can't be loaded: {1}", saved, error.Message);
            return;
        }

        // The player may have chosen another language while the fonts were loading.
        if (this.Exists() && LanguageConfig.Value == saved) SetLanguage(saved);
    }
}
