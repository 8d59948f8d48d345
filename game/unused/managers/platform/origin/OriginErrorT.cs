namespace QuenbyCore.Platforms;

/// <summary>What the store's client answers; every other number is an error of its own.</summary>
public enum OriginErrorT
{
    ORIGIN_SUCCESS = 0,
}
