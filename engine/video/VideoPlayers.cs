using System.Collections.Generic;

namespace Engine;

/// <summary>All active video players, advanced together.</summary>
internal static class VideoPlayers
{
    private static readonly List<VideoPlayer> Players = [];

    static VideoPlayers() => CleanStart.Register(static () =>
    {
        // Their decoders would otherwise wait for ever.
        foreach (var player in Players) player.Close();
        Players.Clear();
    });

    public static void Add(VideoPlayer player) => Players.Add(player);
    public static void Remove(VideoPlayer player) => Players.Remove(player);

    /// <summary>Phase 2: shows new pictures and raises events.</summary>
    public static void Advance()
    {
        // By index: a handler may add players and destroy them.
        for (var i = 0; i < Players.Count; i++)
            if (!Players[i].IsDestroyed) Players[i].Advance();
    }

    /// <summary>Puts films over the finished picture of their camera.</summary>
    public static void DrawOver(Camera camera, RenderTexture picture)
    {
        foreach (var player in Players)
            if (ReferenceEquals(player.TargetCamera, camera) && player.IsShown && player.Texture is { } film) ImageCopy.Fit(film, picture);
    }
}
