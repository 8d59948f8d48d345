using System;
using System.Linq;
using Engine;

namespace Quenby.Launcher;

/// <summary>Knows films by their endings and shops by their addresses.</summary>
public class DefaultLinkParser : ILinkParser
{
    public const string LINK_DEFAULT = "link";
    public const string VIDEO_DEFAULT = "video";

    private static readonly string[] VideoExtensions = ["3gp", "avi", "ts", "mp4", "m4v", "mov", "mkv", "webm"];

    private static readonly (string Beginning, string Icon)[] Shops =
    [
        ("itms-apps:", "app-store"),
        ("itms:", "app-store"),
        ("market:", "play-store"),
        ("http://play.google.com/store", "play-store"),
        ("https://store.steampowered.com", "steam"),
        ("https://www.epicgames.com/store", "epic"),
    ];

    public virtual (LinkType Type, string Icon, Action Open) Parse(string? uri)
    {
        var link = uri ?? "";
        var open = () => Open(link);
        return IsVideo(ExtensionOf(link)) ? (LinkType.EmbeddedVideo, VIDEO_DEFAULT, open) : (LinkType.Browser, TryGuessIcon(link), open);
    }

    /// <summary>Shows a page in the browser or the shop. The engine refuses everything else: links are downloaded.</summary>
    public virtual void Open(string uri) => Addresses.Open(uri);

    public static string TryGuessIcon(string uri) =>
        Shops.FirstOrDefault(shop => uri.StartsWith(shop.Beginning, StringComparison.Ordinal)).Icon ?? LINK_DEFAULT;

    /// <summary>What follows the last dot, in small letters; the whole address when it has none.</summary>
    internal static string ExtensionOf(string uri) => uri[(uri.LastIndexOf('.') + 1)..].ToLowerInvariant();

    internal static bool IsVideo(string extension) => Array.IndexOf(VideoExtensions, extension) >= 0;
}
