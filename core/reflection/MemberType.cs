namespace QuenbyCore.Reflection;

/// <summary>The kind of access to a member.</summary>
public enum MemberType
{
    Getter = 11,
    Method = 19,
    Setter = 23,
}
