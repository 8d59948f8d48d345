using System.Collections.Generic;
using System.Globalization;
using System.Threading.Tasks;

namespace Quenby.Launcher;

/// <summary>The content server's main document, with the content that all entries share.</summary>
public sealed class Root
{
    private Root(InitData initData, Assets assets) => (InitData, Assets) = (initData, assets);

    public InitData InitData { get; }
    public Assets Assets { get; }
    public IReadOnlyList<string> Games => InitData.games ?? [];

    /// <summary>Waits for the texts, but not for any images.</summary>
    public static async Task<Root> Create(InitData initData, CultureInfo language, string serverPath, WebHelper webHelper) =>
        new(initData, await Assets.Create(initData.assets, serverPath, language, webHelper));
}
