using System;

namespace Engine;

/// <summary>Marks a field that is not public but belongs to the stored scene all the same.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SerializedAttribute : Attribute;
