using System;

namespace QuenbyCore.Utility;

/// <summary>Marks a field for assets only; the tools then offer no objects of the scene.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class DisallowSceneObjectAttribute : Attribute;
