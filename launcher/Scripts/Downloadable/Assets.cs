/*
 * Starts the download of each icon without waiting, then waits for the text table, which is
 * required. A failed icon is only logged and tried again on its next use, whereas a missing table
 * makes Create throw.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Threading.Tasks;

namespace Quenby.Launcher;

/// <summary>The icons and texts that the server provides.</summary>
public sealed class Assets : IDisposable
{
    private Assets()
    {
    }

    public Localizations? Localizations { get; private set; }
    public Dictionary<string, RemoteValue<Visual>> Icons { get; private set; } = [];

    public static async Task<Assets> Create(InternalAssets internalAssets, string serverPath, CultureInfo language, WebHelper webHelper)
    {
        var assets = new Assets();
        foreach (var (name, path) in internalAssets.icons ?? [])
        {
            var icon = new RemoteValue<Visual>($"{serverPath}/{path}");
            icon.Download().Forget();
            assets.Icons.Add(name, icon);
        }

        var texts = await webHelper.GetText(internalAssets.localizationsPath)
            ?? throw new InvalidDataException($"The text table {internalAssets.localizationsPath} can't be downloaded.");
        assets.Localizations = await Localizations.Create(texts, language);
        return assets;
    }

    public void Dispose()
    {
        // Replaces the dictionary instead of clearing it, so that another holder of the old one,
        // such as IconUtility, keeps its entries.
        Icons = [];
        Localizations?.Dispose();
    }
}
