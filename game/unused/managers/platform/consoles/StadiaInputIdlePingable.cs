using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Platforms.Stadia;

/// <summary>Would tell that service of a player who has gone.</summary>
public sealed class StadiaInputIdlePingable : PingableStateBehaviour
{
    /// <summary>In seconds.</summary>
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
