/// <summary>The side of the view through which something has left.</summary>
public enum FrumstrumEdge
{
    Top = 0,
    Bottom = 1,
    Left = 2,
    Right = 3,
}
