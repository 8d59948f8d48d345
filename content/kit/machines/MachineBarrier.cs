using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Blocks a way unless its machine is completely open. The barrier closes as soon as the machine starts to close, because the hero could
/// otherwise follow the machine and be shut in. Its state isn't saved, so that it always matches the machine's.
/// </summary>
public sealed class MachineBarrier : Component
{
    public TransformPingable machine = null!;
    public Collider rail = null!;

    protected override void OnStart() => Follow();
    protected override void OnPhysicsStep() => Follow();

    private void Follow() => rail.Enabled = !machine.IsAtTarget;
}
