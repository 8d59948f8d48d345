using System;
using System.Threading.Tasks;
using QuenbyCore.Async;

namespace QuenbyCore.Assets;

/// <summary>Several bundles on their way, each with all that it needs. A failed bundle counts as loaded.</summary>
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
                // Somebody has closed a bundle that was here already.
                if (loads[i].IsCompleted) loads[i] = result[i].LoadAllTask();
            }

            return isCompleted;
        }
    }

    public float Progress => result is [] ? 1f : (float)Array.FindAll(result, static mapping => mapping.IsLoaded).Length / result.Length;

    // Bundles arrive on the main thread, so nobody may stand still for them.
    public override bool WaitOne() => true;
    public override bool WaitOne(int millisecondsTimeout) => true;
    public override bool WaitOne(TimeSpan timeout) => true;
    public override bool WaitOne(int millisecondsTimeout, bool exitContext) => true;
    public override bool WaitOne(TimeSpan timeout, bool exitContext) => true;
}
