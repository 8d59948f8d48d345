using System;
using System.IO;
using Engine;

namespace QuenbyCore.Utility.Screenshot;

/// <summary>Saves screenshots as PNG files. The methods return null if the file can't be created.</summary>
public static class Screenshot
{
    /// <summary>Saves a screenshot to a new temporary file, enlarged by an integer factor.</summary>
    public static ScreenshotFileResult? CaptureScreenshotPngFile(int superSize) => Capture(Folders.NewTemporaryFile, superSize);

    /// <summary>Saves a screenshot to a file in the game's data folder, replacing an existing one.</summary>
    public static ScreenshotFileResult? CaptureMobileScreenshotPngFile(string relativeFilename, int superSize) => Capture(
        () =>
        {
            var path = Path.Combine(Folders.PersistentData, relativeFilename);
            // Deleted first, because code that waits for the screenshot would otherwise continue before the new file has been written.
            File.Delete(path);
            return path;
        },
        superSize);

    private static ScreenshotFileResult? Capture(Func<string> preparePath, int superSize)
    {
        try
        {
            var path = preparePath();
            ScreenCapture.Capture(path, superSize);
            return new ScreenshotFileResult(path);
        }
        catch (Exception error)
        {
            EngineLog.Error($"Could not capture screenshot: {error}");
            return null;
        }
    }
}
