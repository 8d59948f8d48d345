using System;

/// <summary>Marks what developers can do from the bag. The numbers stand in <see cref="DeveloperCheats"/>.</summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class CheatAttribute : Attribute;
