using YamlDotNet.Serialization;

namespace Quenby.Launcher;

/// <summary>The particles in front of a game's background. Their images form a row in a single texture.</summary>
public sealed class Particles
{
    public string? texturePath;
    public int columns;

    [YamlIgnore]
    public RemoteValue<Visual>? SpriteSheet { get; set; }
}
