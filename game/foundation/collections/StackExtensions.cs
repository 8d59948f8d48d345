using System.Collections.Generic;

public static class StackExtensions
{
    /// <summary>Returns the top element, or the type's default value if the stack is null or empty.</summary>
    public static T? SafePeek<T>(this Stack<T>? stack) => stack is { Count: > 0 } ? stack.Peek() : default;
}
