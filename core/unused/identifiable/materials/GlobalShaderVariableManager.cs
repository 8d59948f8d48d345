using QuenbyCore.LegacyManagers;
using QuenbyCore.State;

namespace QuenbyCore.Rendering;

/// <summary>Holds the record of what has been changed about the values that all shaders see.</summary>
public sealed class GlobalShaderVariableManager : Manager<GlobalShaderVariableManager>, IState
{
    public GlobalMaterial GlobalMaterial { get; set; } = null!;

    public void SetState(IReader reader) => GlobalMaterial.SetState(reader);
    public void GetState(IWriter writer) => GlobalMaterial.GetState(writer);

    protected override void Initialize() => GlobalMaterial = new GlobalMaterial();
}
