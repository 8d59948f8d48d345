using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Restores the webs over a door whenever its level has been loaded, depending on whether the hero has already knocked.</summary>
public sealed class GeometrySquareWebsFixer : ErrorLessStateBehaviour, IActivationNode
{
    public UseableRelay? doorKnockInteraction;

    /// <summary>
    /// Sent when the level has been loaded, if the hero has already knocked at the door, for example to keep its web removed.
    /// </summary>
    public BehaviourTriggerCollection enable = new("On Enable");

    /// <summary>Sent when the level has been loaded, if the hero hasn't knocked at the door yet.</summary>
    public BehaviourTriggerCollection disable = new("On Disable");

    public IEnumerable<IActivationNode> Receivers => enable.Receivers.Concat(disable.Receivers);

    public override void GetState(IWriter writer)
    {
    }

    public override void SetState(IReader reader)
    {
    }

    /// <summary>Empty, because the receivers are only triggered when the level has been loaded.</summary>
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
