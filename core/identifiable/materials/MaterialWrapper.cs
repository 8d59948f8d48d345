using System;
using Engine;

namespace QuenbyCore.Rendering;

/// <summary>A single material whose changes are saved.</summary>
public sealed class MaterialWrapper : BaseMaterial, IDisposable
{
    public MaterialWrapper(Material material) => EngineMaterial = material;

    public MaterialWrapper(MaterialWrapper materialWrapper) : base(materialWrapper) => EngineMaterial = materialWrapper.EngineMaterial;

    public override Material EngineMaterial { get; }
    public override int PassCount => EngineMaterial.PassCount;
    public override int RenderQueue => EngineMaterial.RenderQueue;

    public override bool HasProperty(int nameID) => EngineMaterial.HasProperty(nameID);
    public override ShaderValue GetShaderValue(int nameID, ShaderValueType type) => ShaderValue.Get(EngineMaterial, nameID, type);

    /// <summary>Returns a copy of the material with its current values, but without its record of changes.</summary>
    public MaterialWrapper Clone() => new(new Material(EngineMaterial));

    public void Dispose() => EngineMaterial.OrNull()?.Destroy();

    protected override void InternalSetShaderValue(in ShaderValue shaderValue) => shaderValue.Set(EngineMaterial);
}
