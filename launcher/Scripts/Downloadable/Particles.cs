using YamlDotNet.Serialization;

namespace Quenby.Launcher;

/// <summary>What floats before a game's background: pictures side by side on one sheet.</summary>
public sealed class Particles
{
    public string? texturePath;
    public int columns;

    [YamlIgnore]
    public RemoteValue<Visual>? SpriteSheet { get; set; }
}
