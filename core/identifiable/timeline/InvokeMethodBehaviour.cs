using Engine;

namespace QuenbyCore.Utility;

/// <summary>Calls the method of one clip in a running timeline.</summary>
public sealed class InvokeMethodBehaviour(InvokeMethodTarget targetMethod) : TimelineBehaviour
{
    protected override void OnPlay() => targetMethod.Invoke();
}
