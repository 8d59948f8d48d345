public static partial class ButtonHintUtility
{
    /// <summary>What stands for an action without a sign.</summary>
    public enum PlaceHolderStrategy
    {
        PlaceHolder = 0,
        Dot = 1,
        Null = 2,
    }
}
