namespace QuenbyCore.State;

public static class ReaderExtensions
{
    /// <summary>Whether the state has another value. A damaged number may promise thousands that are not there.</summary>
    public static bool HasMore(this IReader reader) => reader is not Reader known || known.CanReadTypeInfo;
}
