using System.Collections.Generic;
using System.Globalization;
using System.Threading.Tasks;

namespace Quenby.Launcher;

/// <summary>The main document of the launcher's content server, with the content that all entries share.</summary>
public sealed class Root
{
    private Root(InitData initData, Assets assets) => (InitData, Assets) = (initData, assets);

    public InitData InitData { get; }
    public Assets Assets { get; }
    public IReadOnlyList<string> Games => InitData.games ?? [];

    /// <summary>Creates the instance after the texts have been downloaded. Doesn't wait for any images.</summary>
    public static async Task<Root> Create(InitData initData, CultureInfo language, string serverPath, WebHelper webHelper) =>
        new(initData, await Assets.Create(initData.assets, serverPath, language, webHelper));
}
