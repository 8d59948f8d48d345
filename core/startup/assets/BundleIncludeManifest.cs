using System;
using System.Collections.Generic;
using System.IO;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>Which bundles a build takes along.</summary>
public sealed class BundleIncludeManifest : DataAsset
{
    public List<BundleMapping> IncludedInBuild = [];
    public List<BundleMapping> ExcludedInBuild = [];
    private HashSet<BundleMapping> includedInBuildSet = [];

    protected override void OnLoaded() => includedInBuildSet = [.. IncludedInBuild];

    public bool Includes(BundleMapping mapping) => includedInBuildSet.Contains(mapping);

    /// <summary>A list of exclusions decides alone; without one an empty list of inclusions takes everything.</summary>
    public bool Includes(string bundleFilePath) =>
        ExcludedInBuild.Count > 0 ? !Holds(ExcludedInBuild, bundleFilePath) : IncludedInBuild.Count == 0
            || Holds(IncludedInBuild, bundleFilePath);

    private static bool Holds(List<BundleMapping> mappings, string path) =>
        mappings.Exists(mapping => string.Equals(Path.GetFullPath(mapping.Path), Path.GetFullPath(path),
            StringComparison.InvariantCultureIgnoreCase));
}
