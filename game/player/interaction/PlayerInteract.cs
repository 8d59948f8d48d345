using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Finds what the hero can use, and lets him use it.</summary>
public sealed partial class PlayerInteract : Component
{
    public InteractionState interactionState;

    private readonly SafeAction<Interactable?> nearestObjectChanged = new();

    public event Action<Interactable?> NearestObjectChanged
    {
        add => nearestObjectChanged.Subscribe(value);
        remove => nearestObjectChanged.Unsubscribe(value);
    }

    public Interactable? NearestInteractable => null;

    /// <summary>From then on the hero may find it.</summary>
    public void RegisterInteractable(Interactable interactable)
    {
    }
}
