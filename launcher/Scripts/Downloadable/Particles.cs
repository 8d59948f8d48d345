using YamlDotNet.Serialization;

namespace Quenby.Launcher;

/// <summary>
/// The particles that the launcher shows in front of a game's background. Their images are arranged in a row in a single texture.
/// </summary>
public sealed class Particles
{
    public string? texturePath;
    public int columns;

    [YamlIgnore]
    public RemoteValue<Visual>? SpriteSheet { get; set; }
}
