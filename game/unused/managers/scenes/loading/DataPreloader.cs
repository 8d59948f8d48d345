using Engine;
using QuenbyCore.Assets;

/// <summary>Notes down which bundles a scene will want soon.</summary>
public sealed class DataPreloader : Component
{
    public BundleMapping[] toPreload = [];
}
