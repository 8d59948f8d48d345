/*
 * Saves and loads by forwarding to a single GlobalMaterial. Initialize creates it, so neither
 * state method may be called before that.
 */
using QuenbyCore.LegacyManagers;
using QuenbyCore.State;

namespace QuenbyCore.Rendering;

/// <summary>Saves the global shader values that the game has changed.</summary>
public sealed class GlobalShaderVariableManager : Manager<GlobalShaderVariableManager>, IState
{
    public GlobalMaterial GlobalMaterial { get; set; } = null!;

    public void SetState(IReader reader) => GlobalMaterial.SetState(reader);
    public void GetState(IWriter writer) => GlobalMaterial.GetState(writer);

    protected override void Initialize() => GlobalMaterial = new GlobalMaterial();
}
