using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>One of the studio's games. The running one also determines the look of the launcher's screen.</summary>
public sealed class Game(string name, RawData rawData, bool isHomeGame, int index) : Downloadable(name, rawData, index)
{
    public bool IsHomeGame { get; } = isHomeGame;
    public Color? Color { get; } = HtmlColor.Parse(rawData.color);
    public RemoteValue<Visual> Logo { get; } = new($"{rawData.uri}/{rawData.logo}");
    public RemoteValue<Visual> Background { get; } = new($"{rawData.uri}/{rawData.background}");
    public RemoteValue<AudioClip> Music { get; } = new($"{rawData.uri}/{rawData.music}");
    public Particles? Particles { get; } = WithSheet(rawData.particles, rawData.uri);

    /// <summary>Downloads all images, but not the music, because only that of the running game is played.</summary>
    public override async Task Download()
    {
        await Task.WhenAll(Thumbnail.Download(), Logo.Download(), Background.Download(),
            Particles?.SpriteSheet?.Download() ?? Task.CompletedTask);
        IsReady = true;
    }

    private static Particles? WithSheet(Particles? particles, string? uri)
    {
        if (string.IsNullOrEmpty(particles?.texturePath)) return null;
        particles.SpriteSheet = new RemoteValue<Visual>($"{uri}/{particles.texturePath}");
        return particles;
    }
}
