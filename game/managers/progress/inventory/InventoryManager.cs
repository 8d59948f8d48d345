using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Knows what the hero carries, and what of that is of use in this world.</summary>
public sealed class InventoryManager : Component, IStateClearable
{
    /// <summary>What can be used here, in the order of the wheel.</summary>
    public List<InventoryItemType> publicInventoryItems = [];

    private static readonly Singleton<InventoryManager> Single =
        new(perScene: true, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<InventoryManager>());

    private readonly SafeAction inventoryItemAdded = new();

    /// <summary>Missing only while its template is still loading.</summary>
    public static InventoryManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;

    public event Action InventoryItemAdded
    {
        add => inventoryItemAdded.Subscribe(value);
        remove => inventoryItemAdded.Unsubscribe(value);
    }

    public static void EnsureExistence() => Single.Ensure();

    public InventoryItem? GetInventoryItemTemplate(InventoryItemType item) => null;

    public void AddInventoryItem(InventoryItemType item, bool silent)
    {
    }

    public bool RemoveInventoryItem(InventoryItemType item) => false;

    public void ClearState()
    {
    }

    private void Initialize() => Transform.SetParent(ManagerRoot.SceneRoot);
}
