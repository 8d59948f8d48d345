using System;

namespace QuenbyCore.Assets;

/// <summary>Marks a start-up step that prepares the file system.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FileSystemInitializerAttribute : Attribute;
