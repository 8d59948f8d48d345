using System;

namespace Engine;

/// <summary>Excludes a public field from saved scenes and from copies.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotSerializedAttribute : Attribute;
