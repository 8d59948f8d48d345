using System;

/// <summary>Marks a static method that prepares something before the first scene opens. It may answer a task to wait for.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class InitializeAssetsAttribute : Attribute;
