using System;
using Engine;

namespace QuenbyCore.Rendering;

/// <summary>A configured shader or material. Both provide a material for drawing.</summary>
[Serializable]
public sealed class ShaderOrMaterial : IDisposable
{
    public EngineObject? obj;

    private Material? material;
    private EngineObject? source;

    public ShaderOrMaterial()
    {
    }

    public ShaderOrMaterial(EngineObject? obj) => this.obj = obj;

    public Material? Material
    {
        get
        {
            Initialize();
            return material;
        }
    }

    public Shader? Shader => Material?.Shader;
    public bool HasValue => Shader is not null;

    /// <summary>Destroys the material only if it was created from a shader.</summary>
    public void Dispose()
    {
        if (source is Shader) material?.Destroy();
        material = null;
        source = null;
    }

    private void Initialize()
    {
        if (ReferenceEquals(source, obj)) return;
        Dispose();
        source = obj;
        material = obj switch
        {
            Shader shader => new Material(shader),
            Material authored => authored,
            _ => null,
        };
    }
}
