using Engine;

/// <summary>
/// Lets item receivers be filled one after another, starting with the last. When one is full, the level has to enable the next.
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
