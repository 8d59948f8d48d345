using System;
using System.Linq;
using Engine;

namespace Quenby.Launcher;

/// <summary>Recognizes videos by their file extension and stores by their address.</summary>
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

    /// <summary>Opens a web or store page. The engine rejects all other addresses, because the links are downloaded.</summary>
    public virtual void Open(string uri) => Addresses.Open(uri);

    public static string TryGuessIcon(string uri) =>
        Shops.FirstOrDefault(shop => uri.StartsWith(shop.Beginning, StringComparison.Ordinal)).Icon ?? LINK_DEFAULT;

    /// <summary>Returns the part after the last dot, or else the whole address, in lower case.</summary>
    internal static string ExtensionOf(string uri) => uri[(uri.LastIndexOf('.') + 1)..].ToLowerInvariant();

    internal static bool IsVideo(string extension) => Array.IndexOf(VideoExtensions, extension) >= 0;
}
