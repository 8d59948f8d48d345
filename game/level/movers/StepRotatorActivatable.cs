using Engine;

/// <summary>Spins one object; the own one when no other is named.</summary>
public sealed class StepRotatorActivatable : StepRotator
{
    public Transform? target;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!target.Exists()) target = Transform;
        stepRotationTargets = [new StepRotationTarget(target, space)];
    }
}
