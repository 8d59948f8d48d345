using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Stores the hero's items, and determines which of them he can use in the current world.</summary>
public sealed partial class InventoryManager : Component, IState, IStateClearable
{
    /// <summary>The bundles with the templates of the items.</summary>
    public BundleMapping[] inventoryTemplatesBundle = [];

    /// <summary>Items that can be used in every world.</summary>
    public List<InventoryItemType> globalItems = [];

    /// <summary>
    /// Items that can be used in the current world, in the order of the inventory wheel. The list object stays the same during a level.
    /// </summary>
    [NonSerialized] public readonly List<InventoryItemType> publicInventoryItems = [];

    private static readonly Singleton<InventoryManager> Single = new(perScene: true, static manager => manager.Initialize(),
        static () => ManagerManager.CreateManager<InventoryManager>());

    /// <summary>All items that the hero owns. Those that he can use in the current world are in the order of the inventory wheel.</summary>
    private readonly List<InventoryItemWrapper> internalInventoryItems = [];

    private readonly SafeAction inventoryItemAdded = new();

    static InventoryManager() => CleanStart.Register(static () => inventoryItemTemplates = null);

    /// <summary>Null while the manager's template is loading.</summary>
    public static InventoryManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;

    /// <summary>Raised when the hero receives a new item that the player should notice.</summary>
    public event Action InventoryItemAdded
    {
        add => inventoryItemAdded.Subscribe(value);
        remove => inventoryItemAdded.Unsubscribe(value);
    }

    public IReadOnlyList<InventoryItemType> Items => publicInventoryItems;

    public static void EnsureExistence() => Single.Ensure();

    public void AddInventoryItem(InventoryItemType item, bool silent) =>
        AddInventoryItem(new InventoryItemWrapper(item, SceneManager.World), silent);

    /// <summary>Adds an item in the middle of the inventory wheel and selects it.</summary>
    public void AddInventoryItem(InventoryItemWrapper item, bool silent)
    {
        var middle = publicInventoryItems.Count / 2;
        internalInventoryItems.Insert(FindPlace(middle), item);
        publicInventoryItems.Insert(middle, item.type);
        if (PlayerManager.Inventory is { } wheel) wheel.ActiveItemIndex = middle;
        if (!silent) inventoryItemAdded.Invoke();
    }

    /// <summary>Removes an item. Returns false if the hero has none that can be used in the current world.</summary>
    public bool RemoveInventoryItem(InventoryItemType item) => TryGetInventoryItemInWorld(item) is { } owned && RemoveInventoryItem(owned);

    public bool RemoveInventoryItem(InventoryItemWrapper item)
    {
        publicInventoryItems.Remove(item.type);
        internalInventoryItems.Remove(item);
        return true;
    }

    public InventoryItemWrapper? TryGetInventoryItemInWorld(InventoryItemType item)
    {
        foreach (var owned in internalInventoryItems)
            if (owned.type == item && CanUseInCurrentWorld(owned)) return owned;
        return null;
    }

    public bool ContainsInventoryItem(InventoryItemType item) => publicInventoryItems.Contains(item);

    public bool CanUseInCurrentWorld(InventoryItemWrapper item) =>
        item.originWorld == World.None || item.originWorld == SceneManager.World || globalItems.Contains(item.type);

    public void RemoveEntireInventory()
    {
        internalInventoryItems.Clear();
        publicInventoryItems.Clear();
    }

    public void ClearState() => RemoveEntireInventory();

    public void GetState(IWriter writer)
    {
        writer.Write(internalInventoryItems.Count);
        foreach (var (type, originWorld) in internalInventoryItems)
        {
            writer.Write((int)type);
            writer.Write((int)originWorld);
        }
    }

    /// <summary>Reads all items of the hero. The inventory wheel is filled after the whole level has been loaded.</summary>
    public void SetState(IReader reader)
    {
        internalInventoryItems.Clear();
        for (var count = reader.ReadInt32(); count > 0 && reader.HasMore(); count--)
        {
            var item = new InventoryItemWrapper((InventoryItemType)reader.ReadInt32(), (World)reader.ReadInt32());
            if (item.type >= 0 || SaveManager.Configuration.CheatItemsActive.Value) internalInventoryItems.Add(item);
        }
    }

    protected override void OnStart() => Single.Claim(this, "Inventory Managers");

    private void Initialize()
    {
        // Subscribed during initialization, because a level is loaded before the first frame of its managers.
        SaveManager.OnPostLoad += ResetPublicInventory;
        Transform.SetParent(ManagerRoot.SceneRoot);
    }

    private void ResetPublicInventory()
    {
        publicInventoryItems.Clear();
        foreach (var owned in internalInventoryItems)
            if (CanUseInCurrentWorld(owned)) publicInventoryItems.Add(owned.type);
    }

    /// <summary>Returns the index among all owned items that corresponds to an index in the inventory wheel.</summary>
    private int FindPlace(int inWheel)
    {
        for (var i = 0; i < internalInventoryItems.Count; i++)
            if (CanUseInCurrentWorld(internalInventoryItems[i]) && inWheel-- == 0) return i;
        return internalInventoryItems.Count;
    }
}
