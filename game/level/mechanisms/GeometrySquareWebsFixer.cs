using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Restores the webs over a door after each loading, depending on whether the hero has already knocked there.</summary>
public sealed class GeometrySquareWebsFixer : ErrorLessStateBehaviour, IActivationNode
{
    public UseableRelay? doorKnockInteraction;

    /// <summary>Sent after loading if the hero has already knocked at the door, for example to keep its web removed.</summary>
    public BehaviourTriggerCollection enable = new("On Enable");

    /// <summary>Sent after loading if the hero hasn't knocked at the door yet.</summary>
    public BehaviourTriggerCollection disable = new("On Disable");

    public IEnumerable<IActivationNode> Receivers => enable.Receivers.Concat(disable.Receivers);

    public override void GetState(IWriter writer)
    {
    }

    public override void SetState(IReader reader)
    {
    }

    /// <summary>Empty, because the receivers are triggered later, when the loading has ended.</summary>
    public void Propagate()
    {
    }

    protected override void OnStart()
    {
        base.OnStart();
        // The door doesn't know yet whether the hero has knocked, because its saved state is loaded later.
        SaveManager.OnPostLoad += Restore;
    }

    private void Restore()
    {
        if (doorKnockInteraction.OrNull() is { } door) (door.CanBeUsed ? disable : enable).Invoke(this, true, 0f);
        else this.Warning("The webs over the door aren't restored, because the field \"doorKnockInteraction\" isn't set.");
    }
}
