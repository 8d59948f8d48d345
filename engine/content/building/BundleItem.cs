namespace Engine;

/// <summary>A file of a bundle being built.</summary>
/// <param name="Asset">The object by which other files refer to this one: an asset or the root of a template. Null for scenes and plain
/// files.</param>
internal sealed record BundleItem(BundlePlan Bundle, string Path, EngineObject? Asset, System.Func<byte[]> Write);
