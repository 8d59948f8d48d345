using System;

namespace Engine;

/// <summary>Keeps a public field out of stored scenes and copies.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotSerializedAttribute : Attribute;
