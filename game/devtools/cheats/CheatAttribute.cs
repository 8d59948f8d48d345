using System;

/// <summary>
/// Marks cheat methods that developers call by using an item from the inventory. <see cref="DeveloperCheats"/> defines the number of each
/// item.
/// </summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class CheatAttribute : Attribute;
