using System.Collections.Generic;
using YamlDotNet.Serialization;

namespace Quenby.Launcher;

/// <summary>What all entries share.</summary>
public struct InternalAssets
{
    [YamlMember(Alias = "localizations-path")]
    public string? localizationsPath;

    /// <summary>The path of each icon by its name.</summary>
    public Dictionary<string, string>? icons;
}
