using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>Where the content server is, and what else to ask it for. It is found out once in a run.</summary>
public sealed class RemoteSetting
{
    public const string PATH_KEY = "quenby-launcher-path";
    public const string TAGS_KEY = "quenby-launcher-tags";

    /// <summary>There is no server that every game knows: a build names its own.</summary>
    public const string FALLBACK_PATH = "";

    private static int attempts;
    private static TaskCompletionSource<RemoteSetting> tcs = new();

    static RemoteSetting() => CleanStart.Register(Reset);

    private RemoteSetting(string serverPath) => ServerPath = serverPath;

    public string ServerPath { get; }
    public HashSet<string> Tags { get; } = [];

    /// <summary>
    /// The keys are for a remote source, which this build has not got: the fallback counts. All callers get the first answer.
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
