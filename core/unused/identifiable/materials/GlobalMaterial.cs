using System;
using Engine;

namespace QuenbyCore.Rendering;

/// <summary>
/// Gives access to the global shader values and saves the changed ones. Members that need an actual material throw an exception.
/// </summary>
public sealed class GlobalMaterial : BaseMaterial
{
    public override int PassCount => throw Refused();
    public override int RenderQueue => throw Refused();
    public override Material EngineMaterial => throw Refused();

    public override bool HasProperty(int nameID) => true;
    public override ShaderValue GetShaderValue(int nameID, ShaderValueType type) => ShaderValue.GetGlobal(nameID, type);

    protected override void InternalSetShaderValue(in ShaderValue shaderValue) => shaderValue.SetGlobal();

    private static NotSupportedException Refused() => new("Global shader values don't belong to a material.");
}
