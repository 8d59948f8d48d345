public sealed partial class PlayerInventory
{
    /// <summary>
    /// ScrollInventory adds the value to the index and derives the sound clip from it.
    /// </summary>
    public enum ScrollDirection
    {
        Left = -1,
        Right = 1,
    }
}
