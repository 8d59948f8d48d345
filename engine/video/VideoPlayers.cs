namespace Engine;

/// <summary>All active video players, advanced together.</summary>
internal static class VideoPlayers
{
    private static readonly RunningList<VideoPlayer> Players = new();

    static VideoPlayers() => CleanStart.Register(static () =>
    {
        // Their decoders would otherwise wait for ever.
        foreach (var player in Players.Members) player?.Close();
        Players.Clear();
    });

    public static void Add(VideoPlayer player) => Players.Add(player);
    public static void Remove(VideoPlayer player) => Players.Remove(player);

    /// <summary>Phase 2: shows new pictures and raises events.</summary>
    public static void Advance() => Players.Call(static player => player.Advance());

    /// <summary>Puts films over the finished picture of their camera.</summary>
    public static void DrawOver(Camera camera, RenderTexture picture)
    {
        foreach (var player in Players.Members)
            if (player is { IsShown: true, Texture: { } film } && ReferenceEquals(player.TargetCamera, camera))
                ImageCopy.Fit(film, picture);
    }
}
