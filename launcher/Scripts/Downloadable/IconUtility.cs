/*
 * Keeps the icon table in static fields, so that icons can be requested before it exists. Both
 * GetIcon methods wait for the shared completion source, which Initialize completes once the
 * model's root is there. Reset makes callers wait anew.
 */
using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>Provides icons by name, as soon as the server's main document has been downloaded.</summary>
public sealed class IconUtility : IDisposable
{
    private static Dictionary<string, RemoteValue<Visual>>? _icons;
    private static WebHelper? _webHelper;
    private static TaskCompletionSource<bool>? _initialized;

    static IconUtility()
    {
        CleanStart.Register(Reset);
        Reset();
    }

    public async Task Initialize(LauncherModel model)
    {
        var root = await model.GetRoot();
        (_webHelper, _icons) = (model.WebHelper, root.Assets.Icons);
        // Comes after the fields are set, since waiting callers may resume at once and read them.
        // A repeated call does no harm, as TrySetResult doesn't throw.
        _initialized?.TrySetResult(true);
    }

    public static async Task<Visual?> GetIcon(string key)
    {
        if (_initialized is { } initialized) await initialized.Task;
        return _icons?.GetValueOrDefault(key) is { } icon ? await icon.Download() : null;
    }

    /// <summary>Returns the item's own icon, or a default one for its type of link.</summary>
    public static async Task<Visual?> GetIcon(IDownloadable? downloadable)
    {
        if (_initialized is { } initialized) await initialized.Task;
        return (downloadable?.Icon ?? _webHelper?.ParseLink(downloadable?.Link).Icon) is { } key ? await GetIcon(key) : null;
    }

    /// <summary>
    /// Without a completion source, later calls of GetIcon return null immediately instead of
    /// waiting.
    /// </summary>
    public void Dispose() => (_webHelper, _icons, _initialized) = (null, null, null);

    internal static void Reset() => (_webHelper, _icons, _initialized) = (null, [], new TaskCompletionSource<bool>());
}
