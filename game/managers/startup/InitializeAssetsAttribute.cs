using System;

/// <summary>Marks a static method that is called before the first scene opens. If it returns a task, the start-up waits for it.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class InitializeAssetsAttribute : Attribute;
