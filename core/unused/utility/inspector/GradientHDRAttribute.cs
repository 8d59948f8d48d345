using System;

namespace QuenbyCore.Utility;

/// <summary>Tells tools that a gradient's colours may glow.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class GradientHDRAttribute : Attribute;
