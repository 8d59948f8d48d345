using System;

namespace QuenbyCore.Utility;

/// <summary>Marks a field that accepts only assets, so that tools don't offer scene objects.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class DisallowSceneObjectAttribute : Attribute;
