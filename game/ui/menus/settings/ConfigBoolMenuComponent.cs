using Engine;
using QuenbyCore.Persistence;

/// <summary>A menu item that switches an option on and off.</summary>
public class ConfigBoolMenuComponent : ConfigMenuComponent
{
    /// <summary>Shows the switch as on (1) or off (0). Defaults to the first tween among the children.</summary>
    public TInterpolator? interpolator;

    public ControlledAudioSourceClip? toggleOnAudio;
    public ControlledAudioSourceClip? toggleOffAudio;

    private ValueStore<bool>? configuration;

    public virtual bool configurationValue
    {
        get => configuration is not null && configuration.Value;
        set
        {
            if (configuration is not null) configuration.Value = value;
        }
    }

    public virtual void Toggle() => Toggle(!configurationValue);

    public void Toggle(bool state)
    {
        if (configurationValue == state) return;
        configurationValue = state;
        UpdateVisuals(false);
        (state ? toggleOnAudio : toggleOffAudio).SafePlay();
    }

    public override void OnActivate()
    {
        base.OnActivate();
        configuration = Config as ValueStore<bool>;
        UpdateVisuals(true);
    }

    public override void UpdateVisuals(bool instant)
    {
        base.UpdateVisuals(instant);
        interpolator = interpolator.OrNull() ?? GetInChildren<TInterpolator>();
        if (interpolator is null) return;
        var t = configurationValue ? 1f : 0f;
        if (instant) interpolator.SetT(t);
        else interpolator.SetTarget(t);
    }

    public override void OnButtonClick()
    {
        base.OnButtonClick();
        if (IsInteractable) Toggle();
    }

    /// <summary>Right switches the option on, left switches it off. Returns false for up and down, which move the selection.</summary>
    public override bool OnMove(Vector2 axis)
    {
        if (axis.x == 0f) return false;
        if (IsInteractable) Toggle(axis.x > 0f);
        return true;
    }
}
