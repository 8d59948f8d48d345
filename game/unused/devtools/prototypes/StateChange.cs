using Engine;
using QuenbyCore.Identifiable;

/// <summary>Unused. Stores the state that an object should change to.</summary>
public sealed class StateChange : DataAsset
{
    public ErrorLessStateBehaviour? targetScript;
    public int targetState;
}
