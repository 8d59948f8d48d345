using System;
using Engine;

/// <summary>Applies the player's graphics options. Must be on the same object as the main camera's post-processing.</summary>
public sealed class GraphicsConfigurationController : Component
{
    public const int POWER_SAVING_MODE_FPS_CAP = 30;

    /// <summary>
    /// The last requested resolution. If a new level requests the same resolution, the window isn't changed, because the player may have
    /// resized it.
    /// </summary>
    private static (int Width, int Height, bool FullScreen) shown;

    private VimbrelConfiguration configuration = null!;
    private PostLayer? postProcessLayer;
    private FluentPicture? fluentPicture;
    private bool initialized;

    static GraphicsConfigurationController() => CleanStart.Register(static () => shown = default);

    /// <summary>Requests the player's resolution. Can be called before the first level exists.</summary>
    public static void ApplyResolution() =>
        SetResolution(new ResolutionWrapper(SaveManager.Configuration.Resolution.Value), SaveManager.Configuration.FullScreen);

    public void ApplyStoredValues()
    {
        ApplyResolution();
        SetAntiAliasing(configuration.AntiAliasing);
        SetBrightness(configuration.Brightness);
        SetTextureQuality((int)configuration.TextureQuality.Value);
        SetVSync(configuration.Vsync);
        SetTargetFrameRate((int)configuration.TargetFrameRate.Value);
        SetBloomActive(configuration.Bloom);
        SetMaxQueuedFrames(configuration.MaxQueuedFrames);
        // The menu offers the following two options only on handheld devices. Elsewhere, they would overwrite the player's other choices.
        if (!DeviceInfo.IsHandheld) return;
        SetGraphicsQuality(configuration.GraphicsQuality);
        SetPowerSavingMode(configuration.PowerSavingMode);
    }

    /// <summary>Changes the resolution. If it is invalid, the current one is kept and stored in the options.</summary>
    public static void SetResolution(DisplayMode resolution, bool fullScreen)
    {
        if (resolution.Width <= 0 || resolution.Height <= 0)
        {
            resolution = Display.Mode;
            var option = SaveManager.Configuration.Resolution;
            option.Value = new ResolutionWrapper(resolution).ToString();
            option.Save();
        }

        var wish = (resolution.Width, resolution.Height, fullScreen);
        if (wish == shown) return;
        shown = wish;
        Display.SetResolution(resolution.Width, resolution.Height, fullScreen, resolution.RefreshRate);
    }

    public void SetAntiAliasing(bool active) => postProcessLayer.OrNull()?.AntiAliasing = active ? AntiAliasing.Smaa : AntiAliasing.None;
    public void SetBrightness(float brightness) => Display.Brightness = brightness;
    public void SetTextureQuality(int quality) => Display.TextureMipLimit = quality;
    public void SetVSync(bool active) => Display.VerticalSync = active ? 1 : 0;
    public void SetTargetFrameRate(int frameRate) => Display.TargetFrameRate = frameRate;
    public void SetMaxQueuedFrames(int frames) => Display.MaxQueuedFrames = frames;

    /// <summary>Sets the graphics quality. 0 and 1 halve the resolution; only 0 turns off anti-aliasing.</summary>
    public void SetGraphicsQuality(float level)
    {
        var quality = MathF.Round(level);
        var native = MobileManager.NativeResolution;
        var share = quality is 0f or 1f ? 2 : 1;
        SetResolution(new DisplayMode(native.Width / share, native.Height / share, native.RefreshRate), fullScreen: true);
        configuration.AntiAliasing.Value = quality != 0f;
    }

    public void SetPowerSavingMode(bool value)
    {
        configuration.Vsync.Value = false;
        SetTargetFrameRate(value ? POWER_SAVING_MODE_FPS_CAP : (int)Display.Mode.RefreshRate);
    }

    protected override void OnStart()
    {
        Initialize();
        ApplyStoredValues();
        fluentPicture = new FluentPicture(configuration);
    }

    protected override void OnFrame() => fluentPicture?.Measure();

    protected override void OnDestroyed() => Display.Refused -= HandleRefused;

    private void Initialize()
    {
        if (initialized) return;
        initialized = true;
        postProcessLayer = Get<PostLayer>();
        configuration = SaveManager.Configuration;
        configuration.AntiAliasing.OnValueChanged += SetAntiAliasing;
        configuration.Brightness.OnValueChanged += SetBrightness;
        configuration.TextureQuality.OnValueSaved += HandleTextureQualityApplied;
        configuration.Resolution.OnValueSaved += HandleResolutionApplied;
        configuration.FullScreen.OnValueSaved += HandleFullScreenApplied;
        configuration.Vsync.OnValueSaved += SetVSync;
        configuration.TargetFrameRate.OnValueSaved += HandleTargetFrameRateApplied;
        configuration.Bloom.OnValueSaved += SetBloomActive;
        configuration.MaxQueuedFrames.OnValueSaved += SetMaxQueuedFrames;
        configuration.GraphicsQuality.OnValueSaved += SetGraphicsQuality;
        configuration.PowerSavingMode.OnValueSaved += SetPowerSavingMode;
        Display.Refused += HandleRefused;
    }

    /// <summary>Called when the screen has refused a resolution. Updates the options to the one that is actually used.</summary>
    private void HandleRefused()
    {
        shown = (Display.Width, Display.Height, Display.IsFullScreen);
        configuration.Resolution.Value = new ResolutionWrapper(Display.Mode).ToString();
        configuration.FullScreen.Value = Display.IsFullScreen;
        FluentPicture.NoteRefusal(configuration.Resolution);
        configuration.Resolution.Save();
        configuration.FullScreen.Save();
    }

    private void HandleResolutionApplied(string text) => ApplyResolution();
    private void HandleFullScreenApplied(bool fullScreen) => ApplyResolution();
    private void HandleTextureQualityApplied(VimbrelConfiguration.TextureQualityType quality) => SetTextureQuality((int)quality);

    /// <summary>Applies the maximum frame rate; with 0, the screen determines it.</summary>
    private void HandleTargetFrameRateApplied(float frameRate) => SetTargetFrameRate(frameRate == 0f ? -1 : (int)frameRate);

    private void SetBloomActive(bool value)
    {
        if (CameraManager.MainGlobalPostProcessVolume?.Profile is { } profile && profile.TryGet<VimbrelPostGlow>(out var glow))
            glow.active = value;
        // Searched among the children, because an inactive object can't be found through the scene.
        this.FindChildWithName("GlowCamera")?.Object.SetActive(value);
    }
}
