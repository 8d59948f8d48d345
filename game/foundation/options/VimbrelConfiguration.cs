/*
 * Builds one value store per option from a key, a default and a storage, and offers the stores
 * both as typed properties and by name. The constructor works in a fixed order: it creates the
 * stores, collects them in configLookup by reflection, then subscribes to Preferences.Arrived so
 * that the registered options can catch up. GetConfig reads that same dictionary, so a lookup
 * returns the store that the constructor put in the property. RemoteSettingsUpdated is a separate
 * path that touches only GraphicsQuality.
 */
using System;
using System.Collections.Generic;
using System.Reflection;
using Engine;
using QuenbyCore.Persistence;

/// <summary>
/// All options, each stored under the name of its property. Device settings are stored locally, player settings in the roaming storage, and
/// cheats only until the game quits.
/// </summary>
public sealed partial class VimbrelConfiguration
{
    /// <summary>
    /// Filled once at the end of the constructor, with property names as keys. Because case is
    /// ignored, two options whose names differ only in case would make Add throw.
    /// </summary>
    private readonly Dictionary<string, IValueStore> configLookup = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Creates all options with their stored or default values.</summary>
    public VimbrelConfiguration()
    {
        var local = PersistenceManager.LocalStorage;
        var roaming = PersistenceManager.RoamingStorage;
        var session = SessionStorage.Instance;

        // The property's name is also the storage key, here and below, so renaming a property
        // makes its option look for its value under a new key.
        ControllerMovement = new(nameof(ControllerMovement), ControllerMovementType.LStick, roaming);
        VibrationLevel = new(nameof(VibrationLevel), 1f, roaming);
        // The option holds text, so the wrapper formats the largest mode: with 1920x1080 at 60 Hz
        // and 2560x1440 at 60 and 144 Hz, the default is "2560,1440,144".
        Resolution = new(nameof(Resolution), new ResolutionWrapper(GetNativeResolution()).ToString(), local);
        TextureQuality = new(nameof(TextureQuality), TextureQualityType.Full, local);
        MaxQueuedFrames = new(nameof(MaxQueuedFrames), 2, local);
        FullScreen = new(nameof(FullScreen), true, local);
        AntiAliasing = new(nameof(AntiAliasing), GetAntiAliasingDefaults(), local);
        Vsync = new(nameof(Vsync), GetVsync(), local);
        HighQualityDarkness = new(nameof(HighQualityDarkness), GetHighQualityDarkness(), local);
        // Without a setting in the build's metadata, this default follows the device's language,
        // not the Language option, so choosing another language in the game doesn't change it. A
        // "vorlip" key in the metadata counts as Simplified Chinese here too.
        LowViolence = new(nameof(LowViolence), GetLowViolenceDefaults(), local);
        // The default isn't stored, so that players who never chose a quality follow the default if it changes.
        GraphicsQuality = new(nameof(GraphicsQuality), GetGraphicsQualityDefaults(), local, writeDefaults: false);
        PowerSavingMode = new(nameof(PowerSavingMode), GetPowerSaveModeDefault(), local);
        Bloom = new(nameof(Bloom), GetBloomDefaults(), local);
        // Uses the refresh rate of the current display mode, while the default of Resolution takes
        // the highest one offered. A screen running at 60 Hz that also offers 144 Hz gives 60
        // here.
        TargetFrameRate = new(nameof(TargetFrameRate), GetTargetFrameRate(), local);
        Brightness = new(nameof(Brightness), 1f, local);
        OverscanSafeZone = new(nameof(OverscanSafeZone), GetDefaultOverscan(), local);
        VolumeMaster = new(nameof(VolumeMaster), 1f, local);
        VolumeMusic = new(nameof(VolumeMusic), 1f, local);
        VolumeDialogue = new(nameof(VolumeDialogue), 1f, local);
        VolumeSFX = new(nameof(VolumeSFX), 1f, local);
        // A language missing from the list of names is looked up by the first part of the locale:
        // "ms_MY" gives "ms" and so Malay, while "da-DK" gives "da" and falls back to English.
        Language = new(nameof(Language), GetSystemLanguage(), roaming);
        SubtitlesSongs = new(nameof(SubtitlesSongs), true, roaming);
        SubtitlesDialogue = new(nameof(SubtitlesDialogue), true, roaming);
        SubtitlesClosedCaptions = new(nameof(SubtitlesClosedCaptions), false, roaming);
        ScreenshotShowUI = new(nameof(ScreenshotShowUI), false, local);
        ScreenshotShowVignette = new(nameof(ScreenshotShowVignette), true, local);
        ScreenshotResolutionMultiplier = new(nameof(ScreenshotResolutionMultiplier), 2f, local);
        GameActionSet = new(nameof(GameActionSet), "DEFAULTS", roaming);
        DragJoystick = new(nameof(DragJoystick), false, local);
        MirrorControls = new(nameof(MirrorControls), false, local);
        CheatsTeleport = new(nameof(CheatsTeleport), CheatsTeleportDefault(), session);
        CheatItemsActive = new(nameof(CheatItemsActive), false, session);
        CheatPiper = new(nameof(CheatPiper), false, session);
        CheatInvulnerability = new(nameof(CheatInvulnerability), false, session);
        CheatPerformanceMonitor = new(nameof(CheatPerformanceMonitor), GetPerformangeMonitorDefault(), session);
        LowQualityDarknessWaves = new(nameof(LowQualityDarknessWaves), GetDefaultLowQualityMode(), local);
        NoProjectorMode = new(nameof(NoProjectorMode), GetDefaultNoProjectorMode(), local);

        // Must come after all the assignments above: a property that is still null fails the type
        // test and would silently be missing from the lookup. A new option needs no extra
        // registration as long as it is a public instance property.
        foreach (var property in typeof(VimbrelConfiguration).GetProperties(BindingFlags.Instance | BindingFlags.Public))
            if (property.GetValue(this) is IValueStore option) configLookup.Add(property.Name, option);
        Preferences.Arrived += () =>
        {
            // Runs for every registered option, whichever storage it uses.
            foreach (var option in configLookup.Values) option.CatchUp();
        };
    }

    /// <summary>
    /// Change an option through its store rather than by assigning a new store to the property. The
    /// lookup keeps the instance registered in the constructor, so GetConfig and the Arrived
    /// handler would go on using the old one.
    /// </summary>
    public ValueStore<ControllerMovementType> ControllerMovement { get; set; }
    public ValueStore<float> VibrationLevel { get; set; }

    /// <summary>The screen resolution as text. See <see cref="ResolutionWrapper"/> for the format.</summary>
    public ValueStore<string> Resolution { get; set; }

    public ValueStore<TextureQualityType> TextureQuality { get; set; }
    public ValueStore<int> MaxQueuedFrames { get; set; }
    public ValueStore<bool> FullScreen { get; set; }
    public ValueStore<bool> AntiAliasing { get; set; }
    public ValueStore<bool> Vsync { get; set; }
    public ValueStore<bool> HighQualityDarkness { get; set; }
    public ValueStore<bool> LowViolence { get; set; }
    public ValueStore<float> GraphicsQuality { get; set; }
    public ValueStore<bool> PowerSavingMode { get; set; }
    public ValueStore<bool> Bloom { get; set; }
    public ValueStore<float> TargetFrameRate { get; set; }
    public ValueStore<float> Brightness { get; set; }
    public ValueStore<float> OverscanSafeZone { get; set; }
    public ValueStore<float> VolumeMaster { get; set; }
    public ValueStore<float> VolumeMusic { get; set; }
    public ValueStore<float> VolumeDialogue { get; set; }
    public ValueStore<float> VolumeSFX { get; set; }
    public ValueStore<Language> Language { get; set; }
    public ValueStore<bool> SubtitlesSongs { get; set; }
    public ValueStore<bool> SubtitlesDialogue { get; set; }
    public ValueStore<bool> SubtitlesClosedCaptions { get; set; }
    public ValueStore<bool> ScreenshotShowUI { get; set; }
    public ValueStore<bool> ScreenshotShowVignette { get; set; }
    public ValueStore<float> ScreenshotResolutionMultiplier { get; set; }

    /// <summary>The player's own control bindings, or "DEFAULTS".</summary>
    public ValueStore<string> GameActionSet { get; set; }

    public ValueStore<bool> DragJoystick { get; set; }
    public ValueStore<bool> MirrorControls { get; set; }
    public ValueStore<bool> CheatsTeleport { get; set; }
    public ValueStore<bool> CheatItemsActive { get; set; }
    public ValueStore<bool> CheatPiper { get; set; }
    public ValueStore<bool> CheatInvulnerability { get; set; }
    public ValueStore<bool> CheatPerformanceMonitor { get; set; }
    public ValueStore<bool> LowQualityDarknessWaves { get; set; }
    public ValueStore<bool> NoProjectorMode { get; set; }

    /// <summary>Returns an option by its name, ignoring case, or null if there is none.</summary>
    public IValueStore? GetConfig(string name) => configLookup.GetValueOrDefault(name);

    /// <summary>
    /// Returns null both for an unknown name and for a type that doesn't match exactly:
    /// GetConfig&lt;int&gt;("Brightness") is null because that option holds a float.
    /// </summary>
    public ValueStore<T>? GetConfig<T>(string name) => GetConfig(name) as ValueStore<T>;

    /// <summary>
    /// Called when remote settings have arrived. Resets the graphics quality to its default, unless the player has chosen one.
    /// </summary>
    public void RemoteSettingsUpdated(bool wasUpdatedFromServer, bool settingsChanged, int serverResponse)
    {
        // This check relies on the option being created with writeDefaults: false, which keeps a
        // mere default from counting as a saved choice.
        if (GraphicsQuality.HasSavedValue) return;
        // The new default has to be set before the reset, which would otherwise apply the previous
        // one.
        GraphicsQuality.SetDefaultValue(GetGraphicsQualityDefaults());
        // Not saving keeps the default out of the storage, so the check above can still recognise
        // a player without a choice at the next call.
        GraphicsQuality.ResetToDefaultValue(save: false);
    }
}
