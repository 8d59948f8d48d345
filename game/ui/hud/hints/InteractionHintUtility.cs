/// <summary>What could be done with a thing in reach.</summary>
public static class InteractionHintUtility
{
    public static bool CanUse(Interactable? interactable) => interactable is { IsDestroyed: false, CanUse: true };

    /// <summary>Its socket decides if it has one, and else its receiver.</summary>
    public static bool CanPlaceItem(Interactable? interactable)
    {
        if (interactable is not { IsDestroyed: false, CanReceiveItem: true }) return false;
        if (interactable.ItemSocket is { } socket) return !socket.HasItem;
        return interactable.ItemReceiverPingable is { HasItem: false };
    }
}
