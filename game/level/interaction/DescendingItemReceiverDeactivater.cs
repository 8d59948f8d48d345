using Engine;

/// <summary>Lets sockets fill one after another, from the last one down. Whoever is full has to switch the next one on.</summary>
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
