using System;
using QuenbyCore.Identifiable;

/// <summary>The signal sent when a block arrives in a certain cell.</summary>
[Serializable]
public sealed class GridTrigger
{
    public int x;
    public int y;

    /// <summary>Whether the hero lets go of the block when it arrives.</summary>
    public bool breakInteraction;

    public BehaviourTriggerCollection onPositionReached = new("On Position Reached");

    public bool IsMatch(int x, int y) => this.x == x && this.y == y;
    public void Invoke(ErrorLessStateBehaviour sender, bool activated) => onPositionReached.Invoke(sender, activated, 0f);
    public void Propagate(ErrorLessStateBehaviour sender, bool activated) => onPositionReached.Propagate(sender, activated, 0f);
}
