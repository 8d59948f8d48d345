namespace QuenbyCore.Platforms;

/// <summary>Result codes of the store's client. All other values are errors.</summary>
public enum OriginErrorT
{
    ORIGIN_SUCCESS = 0,
}
