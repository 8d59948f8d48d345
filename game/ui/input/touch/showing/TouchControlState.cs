/// <summary>Determines the opacity of a touch control.</summary>
public enum TouchControlState
{
    Default = 0,

    /// <summary>The control can be used at the moment.</summary>
    Active = 1,
    Inactive = 2,
}
