using System;

namespace Engine;

/// <summary>Includes a non-public field in saved scenes and copies.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SerializedAttribute : Attribute;
