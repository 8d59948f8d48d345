using Engine;
using QuenbyCore.Assets;

/// <summary>Lists the bundles that a scene will need soon.</summary>
public sealed class DataPreloader : Component
{
    public BundleMapping[] toPreload = [];
}
