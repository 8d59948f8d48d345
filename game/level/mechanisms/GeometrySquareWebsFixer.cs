using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Hangs webs over a door at which nobody has knocked yet, each time the level begins.</summary>
public sealed class GeometrySquareWebsFixer : ErrorLessStateBehaviour, IActivationNode
{
    public UseableRelay? doorKnockInteraction;

    /// <summary>Fired when one can't knock any more.</summary>
    public BehaviourTriggerCollection enable = new("On Enable");

    /// <summary>Fired while one still can.</summary>
    public BehaviourTriggerCollection disable = new("On Disable");

    public IEnumerable<IActivationNode> Receivers => enable.Receivers.Concat(disable.Receivers);

    public override void GetState(IWriter writer)
    {
    }

    public override void SetState(IReader reader)
    {
    }

    /// <summary>It has spoken at the start, and never again.</summary>
    public void Propagate()
    {
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (doorKnockInteraction.OrNull() is { } door) (door.CanBeUsed ? disable : enable).Invoke(this, true, 0f);
        else this.Warning("{0} knows no door.", Name);
    }
}
