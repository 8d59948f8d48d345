namespace QuenbyCore.Utility;

public static class VariableAccessExtensions
{
    public static bool CanRead(this VariableAccess propertyAccess) => (propertyAccess & VariableAccess.Read) != 0;
    public static bool CanWrite(this VariableAccess propertyAccess) => (propertyAccess & VariableAccess.Write) != 0;

    /// <summary>Returns whether the two masks have at least one flag in common.</summary>
    public static bool Contains(this VariableAccess mask, VariableAccess propertyAccess) => (mask & propertyAccess) != 0;
}
