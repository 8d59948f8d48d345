using System;
using QuenbyCore.Async;

namespace QuenbyCore.Assets;

/// <summary>Several bundles on their way, each with all that it needs. A failed bundle counts as loaded.</summary>
public sealed class AssetBundleGroupCreateRequest : AsyncResult
{
    private readonly BundleMapping[]? result;

    public AssetBundleGroupCreateRequest(BundleMapping[]? mappings)
    {
        result = mappings;
        foreach (var mapping in mappings ?? []) mapping.LoadAll();
    }

    public override bool IsCompleted => result is null || Array.TrueForAll(result, static mapping => mapping.IsLoaded);
    public float Progress => result is null or [] ? 1f : (float)Array.FindAll(result, static mapping => mapping.IsLoaded).Length / result.Length;

    // Bundles arrive on the main thread, so nobody may stand still for them.
    public override bool WaitOne() => true;
    public override bool WaitOne(int millisecondsTimeout) => true;
    public override bool WaitOne(TimeSpan timeout) => true;
    public override bool WaitOne(int millisecondsTimeout, bool exitContext) => true;
    public override bool WaitOne(TimeSpan timeout, bool exitContext) => true;
}
