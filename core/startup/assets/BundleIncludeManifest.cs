using System;
using System.Collections.Generic;
using System.IO;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>Selects the bundles that a build contains.</summary>
public sealed class BundleIncludeManifest : DataAsset
{
    public List<BundleMapping> IncludedInBuild = [];
    public List<BundleMapping> ExcludedInBuild = [];
    private HashSet<BundleMapping> includedInBuildSet = [];

    protected override void OnLoaded() => includedInBuildSet = [.. IncludedInBuild];

    public bool Includes(BundleMapping mapping) => includedInBuildSet.Contains(mapping);

    /// <summary>
    /// Returns whether the build contains the bundle. If any bundles are excluded, the build contains all others. Otherwise, it contains
    /// the included bundles, or all bundles if none are listed.
    /// </summary>
    public bool Includes(string bundleFilePath) =>
        ExcludedInBuild.Count > 0 ? !Holds(ExcludedInBuild, bundleFilePath) : IncludedInBuild.Count == 0
            || Holds(IncludedInBuild, bundleFilePath);

    private static bool Holds(List<BundleMapping> mappings, string path) =>
        mappings.Exists(mapping => string.Equals(Path.GetFullPath(mapping.Path), Path.GetFullPath(path),
            StringComparison.InvariantCultureIgnoreCase));
}
