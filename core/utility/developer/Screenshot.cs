using System;
using System.IO;
using Engine;

namespace QuenbyCore.Utility.Screenshot;

/// <summary>Takes pictures into PNG files. Nothing is answered when that could not even begin.</summary>
public static class Screenshot
{
    /// <summary>Into a new file of the temporary folder, enlarged by a whole factor.</summary>
    public static ScreenshotFileResult? CaptureScreenshotPngFile(int superSize) => Capture(Folders.NewTemporaryFile, superSize);

    /// <summary>Into a file of the game's own folder, in place of an older one.</summary>
    public static ScreenshotFileResult? CaptureMobileScreenshotPngFile(string relativeFilename, int superSize) => Capture(
        () =>
        {
            var path = Path.Combine(Folders.PersistentData, relativeFilename);
            // Or the wait would end with the picture of last time.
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
