namespace Engine;

internal static class VideoPlayers
{
    private static readonly RunningList<VideoPlayer> Players = new();

    static VideoPlayers() => CleanStart.Register(static () =>
    {
        // The decoder threads would otherwise wait forever.
        foreach (var player in Players.Members) player?.Close();
        Players.Clear();
    });

    public static void Add(VideoPlayer player) => Players.Add(player);
    public static void Remove(VideoPlayer player) => Players.Remove(player);

    /// <summary>Called near the start of each frame.</summary>
    public static void Advance() => Players.Call(static player => player.Advance());

    /// <summary>Draws the videos of a camera over its finished image.</summary>
    public static void DrawOver(Camera camera, RenderTexture picture)
    {
        foreach (var player in Players.Members)
            if (player is { IsShown: true, Texture: { } film } && ReferenceEquals(player.TargetCamera, camera))
                ImageCopy.Fit(film, picture);
    }
}
