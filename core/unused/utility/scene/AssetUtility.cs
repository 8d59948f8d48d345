/*
 * Turns asset paths into absolute ones with forward slashes, resolving relative paths against the
 * process's current directory.
 */
using System.IO;

namespace QuenbyCore.Utility;

public static class AssetUtility
{
    public static string FixPathSeparator(string path) => path.Replace('\\', '/');
    public static string AssetPathToFullPath(string assetPath) => FixPathSeparator(Path.GetFullPath(assetPath));
}
