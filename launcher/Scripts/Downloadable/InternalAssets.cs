using System.Collections.Generic;
using YamlDotNet.Serialization;

namespace Quenby.Launcher;

/// <summary>The paths of the texts and icons that all launcher entries share.</summary>
public struct InternalAssets
{
    [YamlMember(Alias = "localizations-path")]
    public string? localizationsPath;

    public Dictionary<string, string>? icons;
}
