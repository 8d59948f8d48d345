using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>The wheel on which the player picks an item.</summary>
public sealed partial class PlayerInventory : Component
{
    private readonly SafeAction<InventoryUpdateState> inventoryChanged = new();

    public event Action<InventoryUpdateState> InventoryChanged
    {
        add => inventoryChanged.Subscribe(value);
        remove => inventoryChanged.Unsubscribe(value);
    }

    public bool InventoryOpen => false;
    public bool HasItems => false;
    public int ActiveItemIndex { get; set; }

    public void CloseInventory()
    {
    }

    public void ScrollInventory(ScrollDirection direction)
    {
    }

    /// <summary>Closes the wheel and gives the selected item to whatever is nearest.</summary>
    public void UseInventoryItem()
    {
    }
}
