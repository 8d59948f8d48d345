using System;

namespace Engine;

/// <summary>Marks a static operation without arguments that runs once at launch, before the first scene opens. There is no order among them.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AtLaunchAttribute : Attribute;
