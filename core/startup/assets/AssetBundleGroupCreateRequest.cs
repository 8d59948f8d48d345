using System;
using System.Threading.Tasks;
using QuenbyCore.Async;

namespace QuenbyCore.Assets;

/// <summary>A request that loads several bundles with all their dependencies. A failed bundle counts as loaded.</summary>
public sealed class AssetBundleGroupCreateRequest(BundleMapping[]? mappings) : AsyncResult
{
    private readonly BundleMapping[] result = mappings ?? [];
    private readonly Task[] loads = Array.ConvertAll(mappings ?? [], static mapping => mapping.LoadAllTask());

    public override bool IsCompleted
    {
        get
        {
            var isCompleted = true;
            for (var i = 0; i < result.Length; i++)
            {
                if (result[i].IsLoaded) continue;
                isCompleted = false;
                // The bundle was closed after it had finished loading, so it must be loaded again.
                if (loads[i].IsCompleted) loads[i] = result[i].LoadAllTask();
            }

            return isCompleted;
        }
    }

    public float Progress => result is [] ? 1f : (float)Array.FindAll(result, static mapping => mapping.IsLoaded).Length / result.Length;

    // Never blocks. Bundles finish loading on the main thread, which would otherwise wait for itself.
    public override bool WaitOne() => true;
    public override bool WaitOne(int millisecondsTimeout) => true;
    public override bool WaitOne(TimeSpan timeout) => true;
    public override bool WaitOne(int millisecondsTimeout, bool exitContext) => true;
    public override bool WaitOne(TimeSpan timeout, bool exitContext) => true;
}
