using System;

namespace QuenbyCore.Assets;

/// <summary>Tells tools that a step prepares the file system.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FileSystemInitializerAttribute : Attribute;
