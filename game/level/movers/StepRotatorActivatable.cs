using Engine;

/// <summary>Rotates one object, by default its own.</summary>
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
