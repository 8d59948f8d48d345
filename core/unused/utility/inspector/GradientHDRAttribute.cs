using System;

namespace QuenbyCore.Utility;

/// <summary>Lets tools choose colours brighter than white for a gradient.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class GradientHDRAttribute : Attribute;
