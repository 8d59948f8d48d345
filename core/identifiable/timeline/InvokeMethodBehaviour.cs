using Engine;

namespace QuenbyCore.Utility;

/// <summary>One clip's call in one running timeline.</summary>
public sealed class InvokeMethodBehaviour(InvokeMethodTarget targetMethod) : TimelineBehaviour
{
    protected override void OnPlay() => targetMethod.Invoke();
}
