using System;
using Engine;

/// <summary>Hides its object while the player uses one of the given types of input device.</summary>
public sealed class DisableForControls : Component
{
    /// <summary>Whether the object is shown only for the given types of device, instead of being hidden for them.</summary>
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
