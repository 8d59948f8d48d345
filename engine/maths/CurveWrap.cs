namespace Engine;

/// <summary>How a curve continues before its first key or after its last key.</summary>
public enum CurveWrap
{
    Hold = 0,
    Loop = 1,
    PingPong = 2,
}
