/// <summary>How clearly a touch control is seen.</summary>
public enum TouchControlState
{
    Default = 0,

    /// <summary>It can do something now.</summary>
    Active = 1,
    Inactive = 2,
}
