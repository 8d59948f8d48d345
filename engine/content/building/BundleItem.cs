namespace Engine;

/// <summary>One file of a bundle that is being built.</summary>
/// <param name="Asset">By which others refer to it: an asset or a template's root; nothing for scenes and plain files.</param>
internal sealed record BundleItem(BundlePlan Bundle, string Path, EngineObject? Asset, System.Func<byte[]> Write);
