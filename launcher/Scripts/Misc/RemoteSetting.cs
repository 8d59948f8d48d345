using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>The address of the content server and the tags for selecting content. Determined once per run.</summary>
public sealed class RemoteSetting
{
    public const string PATH_KEY = "quenby-launcher-path";
    public const string TAGS_KEY = "quenby-launcher-tags";

    /// <summary>Empty, because each build specifies its own server.</summary>
    public const string FALLBACK_PATH = "";

    private static int attempts;
    private static TaskCompletionSource<RemoteSetting> tcs = new();

    static RemoteSetting() => CleanStart.Register(Reset);

    private RemoteSetting(string serverPath) => ServerPath = serverPath;

    public string ServerPath { get; }
    public HashSet<string> Tags { get; } = [];

    /// <summary>
    /// Returns a setting with the fallback path. The keys are ignored, because this build doesn't support remote configuration. All calls
    /// return the result of the first call.
    /// </summary>
    public static Task<RemoteSetting> Create(string pathKey = PATH_KEY, string tagsKey = TAGS_KEY, string fallbackPath = FALLBACK_PATH)
    {
        Utils.Log($"Attempt: {++attempts}");
        Utils.Log("Using fallback path");
        Utils.Log($"Path: {fallbackPath}");
        tcs.TrySetResult(new RemoteSetting(fallbackPath));
        return tcs.Task;
    }

    private static void Reset() => (attempts, tcs) = (0, new TaskCompletionSource<RemoteSetting>());
}
