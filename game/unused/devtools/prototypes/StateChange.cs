using Engine;
using QuenbyCore.Identifiable;

/// <summary>Notes that something is to change its state. Nobody reads it any more.</summary>
public sealed class StateChange : DataAsset
{
    public ErrorLessStateBehaviour? targetScript;
    public int targetState;
}
