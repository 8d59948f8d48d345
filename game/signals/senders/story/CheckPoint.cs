using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>A place where the game saves, and to which the hero returns.</summary>
public sealed class CheckPoint : PingableStateBehaviour
{
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveState;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
    }

    public override void GetState(IWriter writer)
    {
    }

    public override void SetState(IReader reader)
    {
    }
}
