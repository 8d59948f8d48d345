using System;

/// <summary>Marks a field that tools show but don't allow to be edited.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ReadOnlyAttribute : Attribute;
