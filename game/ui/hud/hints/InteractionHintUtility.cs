/// <summary>Determines what the hero can do with an object.</summary>
public static class InteractionHintUtility
{
    public static bool CanUse(Interactable? interactable) => interactable is { IsDestroyed: false, CanUse: true };

    /// <summary>
    /// Returns whether the hero can place an item in the object. This requires an empty socket or, if the object has no socket, an empty
    /// item receiver.
    /// </summary>
    public static bool CanPlaceItem(Interactable? interactable)
    {
        if (interactable is not { IsDestroyed: false, CanReceiveItem: true }) return false;
        if (interactable.ItemSocket is { } socket) return !socket.HasItem;
        return interactable.ItemReceiverPingable is { HasItem: false };
    }
}
