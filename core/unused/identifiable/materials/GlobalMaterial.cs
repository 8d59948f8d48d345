using System;
using Engine;

namespace QuenbyCore.Rendering;

/// <summary>The values that all shaders see, with their saved changes. Nothing can be drawn with them.</summary>
public sealed class GlobalMaterial : BaseMaterial
{
    public override int PassCount => throw Refused();
    public override int RenderQueue => throw Refused();
    public override Material EngineMaterial => throw Refused();

    public override bool HasProperty(int nameID) => true;
    public override ShaderValue GetShaderValue(int nameID, ShaderValueType type) => ShaderValue.GetGlobal(nameID, type);

    protected override void InternalSetShaderValue(in ShaderValue shaderValue) => shaderValue.SetGlobal();

    private static NotSupportedException Refused() => new("The global shader values are no material.");
}
