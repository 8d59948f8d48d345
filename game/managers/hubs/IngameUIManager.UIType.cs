public sealed partial class IngameUIManager
{
    /// <summary>The input device for which the HUD is laid out.</summary>
    public enum UIType
    {
        Touch = 0,
        Controller = 1,
    }
}
