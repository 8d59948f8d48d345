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

/// <summary>Each component of the game must exist in at least one level.</summary>
public sealed partial class EveryPartHasAPlaceTests
{
    /// <summary>The folders with components for levels, one component per file.</summary>
    private static readonly string[] Folders =
        ["game/level", "game/enemies", "game/effects", "game/signals", "game/player", "game/dialogue", "game/ui",
            "game/unused/effects", "game/unused/dialogue", "game/unused/ui",
            "core/identifiable", "core/unused/identifiable"];

    /// <summary>Files with this text in their path are excluded, because they contain components for developers.</summary>
    private const string Tools = "effects/tools";

    /// <summary>Components that only touch screens, shops, web pages or developers need.</summary>
    private static readonly string[] Elsewhere =
    [
        "AddTouchButtonBackground", "InventoryUseButton", "MenuButton", "MobileUIScaler", "PlayTouchButtonNavigationAudio",
        "SelectableColorBlockSwitcher", "ChangeNavigationByPlatform", "CloudUI", "PrivacyUtility", "URLMenuComponent", "VibrationTester",
    ];

    /// <summary>Components that are deliberately unused, each with its replacement.</summary>
    private static readonly Dictionary<string, string> Spare = new(StringComparer.Ordinal)
    {
        ["ActiveOnConfigValue"] = "options only switch bulbs, which RendererActiveOnConfigValue does",
        ["AdditionalButtonImage"] = "MenuRow tints all pictures of a row",
        ["AspectLayout"] = "AspectRatioFitter keeps the shape of photographs",
        ["AudioMixerParameterInterpolatee"] = "the mixer's open volumes are the player's own; moments have snapshots",
        ["BackgroundSpriteChooser"] = "cut paper stretches: one picture suits each width",
        ["ButtonBackground"] = "MenuRow tints all pictures of a row",
        ["CanvasPretendChild"] = "what goes with another part lies below it",
        ["DisableForScenes"] = "a scene is written with what it needs, and nothing else",
        ["ScaleByText"] = "TextFit makes words as large as their paper allows",
        ["ScaleLayout"] = "rows say their height themselves",
        ["StaticImageLocalizer"] = "no picture has words in it",
        ["SubtitledAudioSequence"] = "nobody says two lines without a pause, and songs wait for their bars",
        ["SyncAudio"] = "the mixer keeps stems with their leader, to the sample",
    };

    /// <summary>Settings that no room uses on purpose: a pattern for the setting in the files of the built game, and the reason.</summary>
    private static readonly (string Written, string Reason)[] Unset =
    [
        ("\"gravityMode\":1", "zones push the hero out of danger; one that pulls would take the stick from the player"),
        ("\"splitProjectileCount\":[1-9]", "between the toad's four buttons the hero has to be safe"),
        ("\"attackVibration\":\"", "hands feel what the blade meets; a rumble for each swing would drown that"),
        ("\"deathSnapshot\":[0-9]", "loading a save under it could end the music, and with it fights whose enemies wait for beats"),
        ("\"type\":\"TrainManStatePingable,[^{]*{[^}]*\"action\":3", "a wind-up man who walks backwards would need no turntable"),
        ("\"type\":\"TrainManStatePingable,[^{]*{[^}]*\"action\":0", "the wind-up man sits down when he is done, and is a bridge then"),
        ("\"type\":\"TrainManStatePingable,[^{]*{[^}]*\"action\":7", "once the wind-up man leans against the gate, he holds it for good"),
    ];

    [Fact]
    public void No_room_uses_a_setting_that_is_documented_as_unused()
    {
        var used = new HashSet<string>(StringComparer.Ordinal);
        ForEachFile(entry =>
        {
            if (Path.GetExtension(entry.Name) is not (ContentFiles.Scene or ContentFiles.Template)) return;
            using var file = new StreamReader(entry.Open());
            var text = file.ReadToEnd();
            foreach (var (written, reason) in Unset)
                if (Regex.IsMatch(text, written)) used.Add($"{entry.Name}: {reason}");
        });
        Assert.Empty(used);
    }

    [Fact]
    public void Every_game_component_is_used_in_at_least_one_room()
    {
        var source = Path.GetFullPath(Path.Combine(Here(), "../../../.."));
        var kinds = Folders.SelectMany(folder => Directory.EnumerateFiles(Path.Combine(source, folder), "*.cs",
            SearchOption.AllDirectories))
            .Where(static file => !file.Replace('\\', '/').Contains(Tools, StringComparison.Ordinal))
            // Managers are excluded, because they are created automatically.
            .Select(static file => Path.GetFileNameWithoutExtension(file))
            .Where(static name => !name.EndsWith("Manager", StringComparison.Ordinal)).ToHashSet(StringComparer.Ordinal);
        var stands = Placed();
        // The base classes of a used component count as used, too.
        foreach (var type in TypeLookup.Own.Where(type => stands.Contains(type.FullName!)).ToArray())
            for (var kind = type.BaseType; kind?.FullName is { } name; kind = kind.BaseType) stands.Add(name);
        // Components created by other components count as used, too.
        var made = new[] { "game", "core" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(source, folder), "*.cs", SearchOption.AllDirectories))
            .SelectMany(static file => MadeByCode().Matches(File.ReadAllText(file))).Select(static match => match.Groups[1].Value)
            .ToHashSet(StringComparer.Ordinal);
        string[] nowhere = [.. TypeLookup.Own.Where(type => kinds.Contains(type.Name) && !type.IsAbstract
            && typeof(Component).IsAssignableFrom(type) && !stands.Contains(type.FullName!) && !made.Contains(type.Name))
            .Select(static type => type.Name)];
        Assert.Equal("", string.Join(' ', nowhere.Except([.. Elsewhere, .. Spare.Keys]).Order(StringComparer.Ordinal)));
        // Components that are now used must be removed from the lists of unused ones.
        Assert.Equal("", string.Join(' ', Spare.Keys.Concat(Elsewhere).Except(nowhere)));
    }

    [Fact]
    public void Every_recorded_sound_is_used_in_the_game()
    {
        var (recorded, played) = (new HashSet<string>(StringComparer.Ordinal), new HashSet<string>(StringComparer.Ordinal));
        ForEachFile(entry =>
        {
            if (entry.FullName.StartsWith("Sounds/", StringComparison.Ordinal)) recorded.Add(entry.FullName);
            if (Path.GetExtension(entry.Name) is not (ContentFiles.Scene or ContentFiles.Template or ".asset")) return;
            using var text = new StreamReader(entry.Open());
            foreach (Match sound in PlayedSound().Matches(text.ReadToEnd())) played.Add(sound.Value);
        });
        Assert.NotEmpty(recorded);
        Assert.Equal("", string.Join(' ', recorded.Except(played).Order(StringComparer.Ordinal)));
    }

    /// <summary>Returns the names of all types of components in the scenes and templates of the built game.</summary>
    private static HashSet<string> Placed()
    {
        var placed = new HashSet<string>(StringComparer.Ordinal);
        ForEachFile(entry =>
        {
            if (Path.GetExtension(entry.Name) is not (ContentFiles.Scene or ContentFiles.Template)) return;
            using var text = new StreamReader(entry.Open());
            foreach (Match type in StoredType().Matches(text.ReadToEnd())) placed.Add(type.Groups[1].Value);
        });
        return placed;
    }

    private static void ForEachFile(Action<ZipArchiveEntry> read)
    {
        foreach (var bundle in Directory.EnumerateFiles(Path.Combine(AppContext.BaseDirectory, "Game"), "*", SearchOption.AllDirectories))
        {
            using var file = File.OpenRead(bundle);
            if (file.ReadByte() != 'P' || file.ReadByte() != 'K') continue;
            file.Position = 0;
            using var archive = new ZipArchive(file);
            foreach (var entry in archive.Entries) read(entry);
        }
    }

    private static string Here([CallerFilePath] string path = "") => path;

    [GeneratedRegex("\"type\":\\s*\"([^,\"]+),")]
    private static partial Regex StoredType();

    [GeneratedRegex("Sounds/[^\"]+\\.sound")]
    private static partial Regex PlayedSound();

    [GeneratedRegex(@"(?:Add|Ensure|Singleton|GetOrAdd)<(\w+)>")]
    private static partial Regex MadeByCode();
}
