/// <summary>What has just happened to the item wheel.</summary>
public enum InventoryUpdateState
{
    Opened = 0,
    Closed = 1,

    /// <summary>Another item is selected.</summary>
    Updated = 2,
}
