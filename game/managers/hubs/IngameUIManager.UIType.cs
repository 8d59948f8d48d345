public sealed partial class IngameUIManager
{
    /// <summary>For whose hands the display is laid out.</summary>
    public enum UIType
    {
        Touch = 0,
        Controller = 1,
    }
}
