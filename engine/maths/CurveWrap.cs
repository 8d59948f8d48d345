namespace Engine;

/// <summary>What a curve does beyond its first or last key.</summary>
public enum CurveWrap
{
    Hold = 0,
    Loop = 1,
    PingPong = 2,
}
