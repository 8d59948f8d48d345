using System;
using System.Globalization;
using Engine;
using QuenbyCore.Persistence;

/// <summary>A menu item with a slider, which can have fixed steps.</summary>
public class ConfigFloatMenuComponent : ConfigMenuComponent
{
    /// <summary>The slider of this item. Defaults to the first one among the children.</summary>
    public Slider? slider;

    public ControlledAudioSourceClip? sliderChangedAudio;

    /// <summary>Whether to play a sound while the item is selected, so that the player can hear the volume.</summary>
    public bool playAudioWhileHighlighted = true;

    /// <summary>Seconds of silence between two repetitions of the sound.</summary>
    public float restAfterAudio;

    /// <summary>Whether to show the value after the label.</summary>
    public bool showValue;

    public float[] snapValues = [];

    /// <summary>The value that is shown as "∞" and stands for "unlimited".</summary>
    public float infinity = -1f;

    private ValueStore<float>? configuration;
    private float? originalMaxValue;
    private float nextPlayTime;
    private bool initialized;

    /// <summary>The original maximum of the slider, or the last step if it is higher.</summary>
    public float OriginalMaxValue
    {
        get
        {
            if (originalMaxValue is { } known) return known;
            var most = slider?.Max ?? 0f;
            foreach (var stop in snapValues) most = MathF.Max(most, stop);
            if (slider is not null) slider.Max = most;
            return (originalMaxValue = most).Value;
        }
    }

    /// <summary>
    /// The option's value on the slider. A value of 0 below all steps is unlimited, too: the frame rate is 0 if the screen's refresh rate
    /// is unknown.
    /// </summary>
    private float Shown => configuration is not { Value: var value } ? 0f
        : value == 0f && snapValues.Length > 0 && snapValues[0] > 0f ? infinity : value;

    /// <summary>Returns the nearest step. With <paramref name="snapToNextValue"/>, a small change already leads to the next one.</summary>
    public static float SnapValue(float value, float[] snaps, bool snapToNextValue)
    {
        if (snaps.Length == 0) return value;
        var nearest = 0;
        for (var i = 1; i < snaps.Length; i++)
            if (MathF.Abs(snaps[i] - value) < MathF.Abs(snaps[nearest] - value)) nearest = i;
        if (snapToNextValue && value > snaps[nearest] && nearest + 1 < snaps.Length) nearest++;
        else if (snapToNextValue && value < snaps[nearest] && nearest > 0) nearest--;
        return snaps[nearest];
    }

    public string ValueToText(float value) => value == infinity ? "∞" : value.ToString(CultureInfo.InvariantCulture);

    /// <summary>Called when the player has moved the slider.</summary>
    public void SliderModified()
    {
        if (slider is not null && configuration is not null && slider.Value != Shown)
        {
            if (snapValues.Length > 0) slider.Value = FindStop(slider.Value, Shown);
            configuration.Value = slider.Value;
            if (showValue) SetButtonText();
            base.UpdateVisuals(false);
        }

        PlaySliderSound();
    }

    public void PlaySliderSound()
    {
        // Measured in real time, because the game time stands still in the pause menu.
        if (!initialized || Time.UnscaledNow <= nextPlayTime || sliderChangedAudio.SafeIsPlaying()) return;
        sliderChangedAudio.SafePlay();
        nextPlayTime = Time.UnscaledNow + sliderChangedAudio.SafeCurrentClipLength() + restAfterAudio;
    }

    public override void OnActivate()
    {
        configuration = Config as ValueStore<float>;
        if (configuration is null)
        {
            Object.SetActive(false);
            return;
        }

        if (slider is not null)
        {
            if (snapValues.Length > 0)
            {
                if (Array.IndexOf(snapValues, Shown) < 0) AddStop(configuration);
                slider.Min = snapValues[0];
            }

            slider.Max = MathF.Max(OriginalMaxValue, configuration);
        }

        UpdateVisuals(false);
        base.OnActivate();
    }

    public override void SetButtonText(string termId)
    {
        if (!showValue || slider is null)
        {
            base.SetButtonText(termId);
            return;
        }

        if (LocalizationManager.Get(termId) is not { Length: > 0 } text) return;
        SetButtonTextInternal($"{text} ({ValueToText(slider.Value)})");
        LOCALIZATION_text = termId;
    }

    public override void UpdateVisuals(bool instant)
    {
        if (configuration is null) return;
        base.UpdateVisuals(instant);
        if (slider is not null && slider.Value != Shown)
        {
            slider.Value = Shown;
            if (showValue) SetButtonText();
        }

        initialized = true;
    }

    public override void OnButtonClick()
    {
        base.OnButtonClick();
        selectable?.Select();
        PlaySliderSound();
    }

    public override void ApplyConfig()
    {
        base.ApplyConfig();
        sliderChangedAudio.SafeStop();
    }

    protected override void OnCreated()
    {
        slider = slider.OrNull() ?? GetInChildren<Slider>(includeInactive: true);
        base.OnCreated();
        if (snapValues.Length == 0) return;
        if (Array.IndexOf(snapValues, infinity) < 0) AddStop(infinity);
        else Array.Sort(snapValues);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (playAudioWhileHighlighted && Highlighted) PlaySliderSound();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        initialized = false;
    }

    /// <summary>Returns the nearest step if the mouse has moved the slider. A key always leads to the next step.</summary>
    private float FindStop(float moved, float before) => Mouse.IsHeld(MouseControl.LeftButton)
        ? SnapValue(moved, snapValues, snapToNextValue: false)
        : SnapValue(moved > before ? MathF.BitIncrement(before) : MathF.BitDecrement(before), snapValues, snapToNextValue: true);

    private void AddStop(float value)
    {
        snapValues = [.. snapValues, value];
        Array.Sort(snapValues);
    }
}
