using System.Collections.Generic;

public static class StackExtensions
{
    /// <summary>The top without taking it; nothing for an empty or missing stack.</summary>
    public static T? SafePeek<T>(this Stack<T>? stack) => stack is { Count: > 0 } ? stack.Peek() : default;
}
