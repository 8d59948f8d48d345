using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>A receiver of pings without a state to save.</summary>
public abstract class StatelessPingable : PingableStateBehaviour
{
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveState;

    public override void SetState(IReader reader)
    {
    }

    public override void GetState(IWriter writer)
    {
    }
}
