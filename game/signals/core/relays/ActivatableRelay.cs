using System.Collections.Generic;
using QuenbyCore.Identifiable;

/// <summary>Combines its senders' signals and passes the result on. Used as a logic gate, an inverter or a delay.</summary>
public class ActivatableRelay : ActivatableStateBehaviour
{
    public BehaviourTriggerCollection targets = new("Targets");

    public override IEnumerable<IActivationNode> Receivers => targets.Receivers;

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay) =>
        SetTargetsActivated(isEnabled, animationDelay);

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
    }

    public virtual void SetTargetsActivated(bool activated, float animationDelay) => targets.Invoke(this, activated, animationDelay);

    public override void Propagate() => targets.Propagate(this, isAppearingEnabled, 0f);
}
