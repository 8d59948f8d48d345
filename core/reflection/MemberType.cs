namespace QuenbyCore.Reflection;

/// <summary>How a member is to be reached.</summary>
public enum MemberType
{
    Getter = 11,
    Method = 19,
    Setter = 23,
}
