using Engine;
using QuenbyCore.Persistence;

/// <summary>A switch.</summary>
public class ConfigBoolMenuComponent : ConfigMenuComponent
{
    /// <summary>1 shows the switch on. The first one below the item unless another is set.</summary>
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

    /// <summary>Right is on, left is off.</summary>
    public override bool OnMove(Vector2 axis)
    {
        if (axis.x == 0f) return false;
        if (IsInteractable) Toggle(axis.x > 0f);
        return true;
    }
}
