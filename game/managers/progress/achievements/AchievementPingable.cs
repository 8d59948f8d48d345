using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Lets the level advance an achievement.</summary>
public sealed class AchievementPingable : PingableStateBehaviour
{
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveState;

    public void SetProgress(int amount)
    {
    }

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
