using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Engine;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>What the game can do is there to be played: each of its parts stands somewhere.</summary>
public sealed partial class EveryPartHasAPlaceTests
{
    /// <summary>Where the parts of levels are written, one in each file.</summary>
    private static readonly string[] Folders =
        ["game/level", "game/enemies", "game/effects", "game/signals", "game/player", "game/dialogue", "game/ui",
            "core/identifiable"];

    /// <summary>Makers' own tools, which no player sees.</summary>
    private const string Tools = "game/effects/tools";

    /// <summary>What only fingers on glass need, a shop or a page in the web, and developers.</summary>
    private static readonly string[] Elsewhere =
    [
        "AddTouchButtonBackground", "InventoryUseButton", "MenuButton", "MobileUIScaler", "PlayTouchButtonNavigationAudio",
        "SelectableColorBlockSwitcher", "ChangeNavigationByPlatform", "CloudUI", "PrivacyUtility", "URLMenuComponent", "VibrationTester",
    ];

    /// <summary>These still wait for somebody who needs them: whoever gives one a place takes it off the list.</summary>
    private static readonly string[] Waiting =
    [
        "ActiveOnConfigValue", "AdditionalButtonImage", "AspectLayout", "BackgroundSpriteChooser", "ButtonBackground", "CanvasPretendChild",
        "ControllerVibrationPingable", "DisableForScenes", "ScaleByText", "ScaleLayout", "StaticImageLocalizer",
        "AudioMixerParameterInterpolatee", "AudioSourceVolumePingable", "NpcTurnPingable", "SubtitledAudioSequence", "SyncAudio",
    ];

    [Fact]
    public void Every_mechanism_foe_hazard_and_effect_stands_in_a_room()
    {
        var source = Path.GetFullPath(Path.Combine(Here(), "../../../.."));
        var kinds = Folders.SelectMany(folder => Directory.EnumerateFiles(Path.Combine(source, folder), "*.cs",
            SearchOption.AllDirectories))
            .Where(static file => !file.Replace('\\', '/').Contains(Tools, StringComparison.Ordinal))
            // Managers come by themselves.
            .Select(static file => Path.GetFileNameWithoutExtension(file))
            .Where(static name => !name.EndsWith("Manager", StringComparison.Ordinal)).ToHashSet(StringComparer.Ordinal);
        var stands = Placed();
        // Whoever is made from another has it in him.
        foreach (var type in TypeLookup.Own.Where(type => stands.Contains(type.FullName!)).ToArray())
            for (var kind = type.BaseType; kind?.FullName is { } name; kind = kind.BaseType) stands.Add(name);
        // What another part makes by itself comes with it.
        var made = new[] { "game", "core" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(source, folder), "*.cs", SearchOption.AllDirectories))
            .SelectMany(static file => MadeByCode().Matches(File.ReadAllText(file))).Select(static match => match.Groups[1].Value)
            .ToHashSet(StringComparer.Ordinal);
        var nowhere = TypeLookup.Own.Where(type => kinds.Contains(type.Name) && !type.IsAbstract && typeof(Component).IsAssignableFrom(type)
                && !stands.Contains(type.FullName!) && !made.Contains(type.Name)).Select(static type => type.Name)
                    .Except(Elsewhere).Except(Waiting)
                    .Order(StringComparer.Ordinal);
        var left = string.Join(' ', nowhere);
        Assert.True(left.Length == 0, $"These stand in no room: {left}");
    }

    /// <summary>All kinds of components in the built game's scenes and templates.</summary>
    private static HashSet<string> Placed()
    {
        var placed = new HashSet<string>(StringComparer.Ordinal);
        foreach (var bundle in Directory.EnumerateFiles(Path.Combine(AppContext.BaseDirectory, "Game"), "*", SearchOption.AllDirectories))
        {
            using var file = File.OpenRead(bundle);
            if (file.ReadByte() != 'P' || file.ReadByte() != 'K') continue;
            file.Position = 0;
            using var archive = new ZipArchive(file);
            foreach (var entry in archive.Entries.Where(static entry =>
                Path.GetExtension(entry.Name) is ContentFiles.Scene or ContentFiles.Template))
            {
                using var text = new StreamReader(entry.Open());
                foreach (Match type in StoredType().Matches(text.ReadToEnd())) placed.Add(type.Groups[1].Value);
            }
        }

        return placed;
    }

    private static string Here([CallerFilePath] string path = "") => path;

    [GeneratedRegex("\"type\":\\s*\"([^,\"]+),")]
    private static partial Regex StoredType();

    [GeneratedRegex(@"(?:Add|Ensure|Singleton|GetOrAdd)<(\w+)>")]
    private static partial Regex MadeByCode();
}
