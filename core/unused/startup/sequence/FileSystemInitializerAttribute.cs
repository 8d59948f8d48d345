/*
 * Marks a class, and no other kind of target, without carrying data.
 */
using System;

namespace QuenbyCore.Assets;

[AttributeUsage(AttributeTargets.Class)]
public sealed class FileSystemInitializerAttribute : Attribute;
