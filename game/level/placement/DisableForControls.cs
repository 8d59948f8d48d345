using System;
using Engine;

/// <summary>Hides its object while the player uses one of these kinds of device.</summary>
public sealed class DisableForControls : Component
{
    /// <summary>Shows it only then.</summary>
    public bool invert;

    public BindingSourceType[] types = [];

    protected override void OnCreated()
    {
        InputManager.BindingSourceTypeChanged += Apply;
        Apply(InputManager.LastBindingSourceType);
    }

    protected override void OnDestroyed() => InputManager.BindingSourceTypeChanged -= Apply;

    private void Apply(BindingSourceType type) => Object.SetActive(Array.IndexOf(types, type) >= 0 == invert);
}
