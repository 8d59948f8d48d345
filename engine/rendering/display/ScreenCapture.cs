using System;

namespace Engine;

/// <summary>Takes pictures of the screen.</summary>
public static class ScreenCapture
{
    /// <summary>Writes the next finished frame with its interface as a PNG, enlarged by a whole factor. The file appears only once it is complete.</summary>
    public static void Capture(string path, int factor = 1) => throw new NotImplementedException();
}
