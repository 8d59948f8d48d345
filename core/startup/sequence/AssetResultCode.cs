namespace QuenbyCore.Assets;

/// <summary>How a step of the start-up has ended; to ignore means that there was nothing to do.</summary>
public enum AssetResultCode
{
    Ignore = 0,
    Failure = 1,
    Success = 2,
}
