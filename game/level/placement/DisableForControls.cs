using System;
using Engine;

/// <summary>Hides its object while the player uses one of the given types of input device.</summary>
public sealed class DisableForControls : Component
{
    /// <summary>If true, the object is visible only for the given types of device. If false, it is hidden for them.</summary>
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
