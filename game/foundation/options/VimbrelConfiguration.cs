using System;
using System.Collections.Generic;
using System.Reflection;
using Engine;
using QuenbyCore.Persistence;

/// <summary>
/// Every option, each under its property's name. Those of this device are kept here, those of the player follow him, and
/// cheats last for one run.
/// </summary>
public sealed partial class VimbrelConfiguration
{
    private readonly Dictionary<string, IValueStore> configLookup = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Reads all stored values.</summary>
    public VimbrelConfiguration()
    {
        var local = PersistenceManager.LocalStorage;
        var roaming = PersistenceManager.RoamingStorage;
        var session = SessionStorage.Instance;

        ControllerMovement = new(nameof(ControllerMovement), ControllerMovementType.LStick, roaming);
        VibrationLevel = new(nameof(VibrationLevel), 1f, roaming);
        Resolution = new(nameof(Resolution), new ResolutionWrapper(GetNativeResolution()).ToString(), local);
        TextureQuality = new(nameof(TextureQuality), TextureQualityType.Full, local);
        MaxQueuedFrames = new(nameof(MaxQueuedFrames), 2, local);
        FullScreen = new(nameof(FullScreen), true, local);
        AntiAliasing = new(nameof(AntiAliasing), GetAntiAliasingDefaults(), local);
        Vsync = new(nameof(Vsync), GetVsync(), local);
        HighQualityDarkness = new(nameof(HighQualityDarkness), GetHighQualityDarkness(), local);
        LowViolence = new(nameof(LowViolence), GetLowViolenceDefaults(), local);
        // Who never chose a quality keeps following its default.
        GraphicsQuality = new(nameof(GraphicsQuality), GetGraphicsQualityDefaults(), local, writeDefaults: false);
        PowerSavingMode = new(nameof(PowerSavingMode), GetPowerSaveModeDefault(), local);
        Bloom = new(nameof(Bloom), GetBloomDefaults(), local);
        TargetFrameRate = new(nameof(TargetFrameRate), GetTargetFrameRate(), local);
        Brightness = new(nameof(Brightness), 1f, local);
        OverscanSafeZone = new(nameof(OverscanSafeZone), GetDefaultOverscan(), local);
        VolumeMaster = new(nameof(VolumeMaster), 1f, local);
        VolumeMusic = new(nameof(VolumeMusic), 1f, local);
        VolumeDialogue = new(nameof(VolumeDialogue), 1f, local);
        VolumeSFX = new(nameof(VolumeSFX), 1f, local);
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

        foreach (var property in typeof(VimbrelConfiguration).GetProperties(BindingFlags.Instance | BindingFlags.Public))
            if (property.GetValue(this) is IValueStore option) configLookup.Add(property.Name, option);
        Preferences.Arrived += () =>
        {
            foreach (var option in configLookup.Values) option.CatchUp();
        };
    }

    public ValueStore<ControllerMovementType> ControllerMovement { get; set; }
    public ValueStore<float> VibrationLevel { get; set; }

    /// <summary>Written by <see cref="ResolutionWrapper"/>.</summary>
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

    /// <summary>The player's own controls, or "DEFAULTS".</summary>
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

    /// <summary>An option by its name, in any case.</summary>
    public IValueStore? GetConfig(string name) => configLookup.GetValueOrDefault(name);

    public ValueStore<T>? GetConfig<T>(string name) => GetConfig(name) as ValueStore<T>;

    /// <summary>Remote settings have arrived: a quality that the player has not chosen goes back to the default.</summary>
    public void RemoteSettingsUpdated(bool wasUpdatedFromServer, bool settingsChanged, int serverResponse)
    {
        if (GraphicsQuality.HasSavedValue) return;
        GraphicsQuality.SetDefaultValue(GetGraphicsQualityDefaults());
        GraphicsQuality.ResetToDefaultValue(save: false);
    }
}
