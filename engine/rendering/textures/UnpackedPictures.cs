using System.Collections.Generic;

namespace Engine;

/// <summary>
/// The compressed textures that are currently decoded. They stay decoded for some time after they were last drawn, in case the camera only
/// looks away briefly.
/// </summary>
internal static class UnpackedPictures
{
    private const int FramesToKeep = 300;
    private static readonly List<Texture2D> Pictures = [];

    static UnpackedPictures() => CleanStart.Register(Pictures.Clear);

    public static int Count => Pictures.Count;

    public static void Add(Texture2D picture) => Pictures.Add(picture);

    public static void EndFrame()
    {
        for (var i = Pictures.Count - 1; i >= 0; i--)
        {
            if (!Pictures[i].IsDestroyed && Time.FrameCount - Pictures[i].LastShown < FramesToKeep) continue;
            Pictures[i].Pack();
            Pictures.RemoveAt(i);
        }
    }
}
