using QuenbyCore.LegacyManagers;
using QuenbyCore.State;

namespace QuenbyCore.Rendering;

/// <summary>Owns the record of changed global shader values.</summary>
public sealed class GlobalShaderVariableManager : Manager<GlobalShaderVariableManager>, IState
{
    public GlobalMaterial GlobalMaterial { get; set; } = null!;

    public void SetState(IReader reader) => GlobalMaterial.SetState(reader);
    public void GetState(IWriter writer) => GlobalMaterial.GetState(writer);

    protected override void Initialize() => GlobalMaterial = new GlobalMaterial();
}
