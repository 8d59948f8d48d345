namespace QuenbyCore.Assets;

/// <summary>The outcome of a start-up step. Ignore means that the step had nothing to do.</summary>
public enum AssetResultCode
{
    Ignore = 0,
    Failure = 1,
    Success = 2,
}
