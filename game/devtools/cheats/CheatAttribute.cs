using System;

/// <summary>
/// Marks methods that developers can call with an inventory item. The items' numbers are defined in <see cref="DeveloperCheats"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class CheatAttribute : Attribute;
