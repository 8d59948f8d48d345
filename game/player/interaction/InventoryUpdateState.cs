/// <summary>Changes to the item wheel.</summary>
public enum InventoryUpdateState
{
    Opened = 0,
    Closed = 1,

    /// <summary>Another item has been selected.</summary>
    Updated = 2,
}
