/// <summary>The edge at which an object has left the view.</summary>
public enum FrumstrumEdge
{
    Top = 0,
    Bottom = 1,
    Left = 2,
    Right = 3,
}
