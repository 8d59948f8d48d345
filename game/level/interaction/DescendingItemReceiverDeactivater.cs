using Engine;

/// <summary>
/// Disables all item receivers except the last one that accepts items, so that the hero fills one after another. When a receiver is full,
/// the level has to enable the next.
/// </summary>
public sealed class DescendingItemReceiverDeactivater : Component
{
    public ItemReceiver[] itemReceivers = [];

    protected override void OnFrame()
    {
        for (var last = itemReceivers.Length - 1; last > 0; last--)
        {
            if (itemReceivers[last] is not { IsDestroyed: false, canReceiveItem: true }) continue;
            for (var i = 0; i < last; i++)
                if (itemReceivers[i].Exists()) itemReceivers[i].canReceiveItem = false;
            return;
        }
    }
}
