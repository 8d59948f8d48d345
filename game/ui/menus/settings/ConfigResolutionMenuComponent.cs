using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;
using QuenbyCore.Persistence;
using AspectRatio = VimbrelConfiguration.AspectRatio;

/// <summary>Steps through the screen resolutions with the current aspect ratio.</summary>
public sealed class ConfigResolutionMenuComponent : SteppedMenuComponent
{
    private const float ToleranceStep = 0.02f;
    private const float LargestTolerance = 0.2f;

    private readonly Dictionary<AspectRatio, List<DisplayMode>> ratioLookup = [];
    private ValueStore<string>? configuration;
    private AspectRatio currentAspectRatio;
    private bool initialized;
    private int selected;

    /// <summary>Index of the current resolution among those with the current aspect ratio.</summary>
    public int Selected
    {
        get => selected;
        set
        {
            selected = value;
            if (configuration is not null && ratioLookup.TryGetValue(currentAspectRatio, out var modes) && value >= 0
                && value < modes.Count)
                configuration.Value = new ResolutionWrapper(modes[value]).ToString();
            UpdateVisuals(false);
        }
    }

    /// <summary>The selected aspect ratio. Setting it selects the largest resolution with this ratio.</summary>
    public AspectRatio CurrentAspectRatio
    {
        get => currentAspectRatio;
        set
        {
            currentAspectRatio = value;
            Selected = ratioLookup.TryGetValue(value, out var modes) ? modes.Count - 1 : 0;
        }
    }

    public bool HasRatio(AspectRatio ratio) => ratioLookup.ContainsKey(ratio);

    /// <summary>Returns the closest aspect ratio, because real resolutions rarely match one exactly.</summary>
    public static AspectRatio GetRatio(DisplayMode resolution)
    {
        var ratio = (float)resolution.Width / resolution.Height;
        for (var tolerance = 0f; tolerance < LargestTolerance; tolerance += ToleranceStep)
        {
            if (ApproximateFloat(ratio, 1.77f, tolerance)) return AspectRatio.Aspect16_9;
            if (ApproximateFloat(ratio, 1.6f, tolerance)) return AspectRatio.Aspect16_10;
            if (ApproximateFloat(ratio, 1.33f, tolerance)) return AspectRatio.Aspect4_3;
            if (ApproximateFloat(ratio, 2.37f, tolerance)) return AspectRatio.Aspect21_9;
        }

        return AspectRatio.Other;
    }

    public static bool ApproximateFloat(float a, float b, float threshold) => MathF.Abs(a - b) <= threshold;

    public void AddRatio(AspectRatio ratio, DisplayMode resolution)
    {
        if (!ratioLookup.TryGetValue(ratio, out var modes)) ratioLookup.Add(ratio, modes = []);
        if (!modes.Contains(resolution)) modes.Add(resolution);
    }

    public void Initialize()
    {
        if (!initialized)
        {
            initialized = true;
            configuration = Config as ValueStore<string>;
            foreach (var mode in Display.Modes)
                if (mode.RefreshRate != 0f) AddRatio(GetRatio(mode), Rounded(mode));
        }

        // The current resolution is added even if the screen no longer supports it, so that the player can change it.
        var present = Present;
        currentAspectRatio = GetRatio(present);
        AddRatio(currentAspectRatio, present);
        foreach (var modes in ratioLookup.Values)
            modes.Sort(static (a, b) => (a.Width, a.Height, a.RefreshRate).CompareTo((b.Width, b.Height, b.RefreshRate)));
        selected = ratioLookup[currentAspectRatio].IndexOf(present);
    }

    public override void Advance(bool right)
    {
        if (!ratioLookup.TryGetValue(currentAspectRatio, out var modes)) return;
        Sound(right);
        Selected = Math.Clamp(Math.Clamp(selected, 0, modes.Count - 1) + (right ? 1 : -1), 0, modes.Count - 1);
    }

    public override void OnActivate()
    {
        base.OnActivate();
        Initialize();
        UpdateVisuals(false);
    }

    public override void UpdateVisuals(bool instant)
    {
        base.UpdateVisuals(instant);
        var present = Present;
        currentAspectRatio = GetRatio(present);
        if (!selectionText.Exists()) return;
        var size = string.Create(CultureInfo.InvariantCulture, $"{present.Width}×{present.Height}");
        // Some screens don't report their refresh rate.
        selectionText.Text = present.RefreshRate == 0f ? size
            : string.Create(CultureInfo.InvariantCulture, $"{size} {MathF.Round(present.RefreshRate)}Hz");
    }

    private DisplayMode Present => ResolutionWrapper.FromString(configuration?.Value);

    /// <summary>
    /// Rounds the refresh rate like the saved option. For the player, modes that differ only by a fraction of a hertz are the same.
    /// </summary>
    private static DisplayMode Rounded(DisplayMode mode) => mode with { RefreshRate = MathF.Round(mode.RefreshRate) };
}
