namespace QuenbyCore.State;

public static class ReaderExtensions
{
    /// <summary>
    /// Returns whether the state contains another value. Use this in loops, because a damaged count can be much too large.
    /// </summary>
    public static bool HasMore(this IReader reader) => reader is not Reader known || known.CanReadTypeInfo;
}
