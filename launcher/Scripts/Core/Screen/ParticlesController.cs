using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>Shows particles in front of the launcher's background, if the running game has any.</summary>
public sealed class ParticlesController : Component
{
    [Serialized] internal List<ParticleSystem> _particleSystems = [];
    private Particles? _particles;

    public async Task Initialize(Particles? particles)
    {
        if (particles is null) return;
        _particles = particles;
        var sheet = particles.SpriteSheet is { } remote ? await remote.Download() : null;
        if (IsDestroyed) return;
        if (sheet?.Texture is { } texture) SetTexture(texture, _particles.columns);
        SetActive(sheet?.Texture is not null);
    }

    /// <summary>Sets the texture, a row of images of which each particle shows one.</summary>
    public void SetTexture(Texture texture, int columns)
    {
        foreach (var system in _particleSystems)
        {
            system.Sheet.columns = columns;
            system.Sheet.startFrame = new ParticleNumber(0f, columns);
            if (system.Renderer.Material is { } material) material.MainTexture = texture;
        }
    }

    public void SetActive(bool active)
    {
        foreach (var system in _particleSystems) system.EmissionEnabled = active;
    }

    protected override void OnCreated() => SetActive(false);
}
