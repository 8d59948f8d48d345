using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Platforms.Stadia;

/// <summary>Placeholder that would report an inactive player to an online service.</summary>
public sealed class StadiaInputIdlePingable : PingableStateBehaviour
{
    /// <summary>Seconds without input after which the player counts as inactive.</summary>
    public int howLongIdle = 120;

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
