public partial class NavigationMenuComponent
{
    /// <summary>Functions of a menu item that affect the whole menu.</summary>
    public enum Navigation
    {
        Back = 0,
        Revert = 1,
        Apply = 2,
        Any = 3,
        Select = 4,
        None = 5,
        Close = 6,
    }

    public enum NavigationDirection
    {
        Left = 0,
        Right = 1,
        Up = 2,
        Down = 3,
    }
}
