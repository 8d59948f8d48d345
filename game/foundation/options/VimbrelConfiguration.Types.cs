/// <summary>The possible values of some options.</summary>
public sealed partial class VimbrelConfiguration
{
    public enum ControllerMovementType
    {
        LStick = 0,
        RStick = 1,
        DPad = 2,
    }

    public enum TextureQualityType
    {
        Full = 0,
        Half = 1,
        Quarter = 2,
    }

    /// <summary>Aspect ratios by which the menu groups the resolutions.</summary>
    public enum AspectRatio
    {
        Aspect4_3 = 0,
        Aspect16_10 = 1,
        Aspect16_9 = 2,
        Aspect21_9 = 3,
        Other = 4,
    }
}
