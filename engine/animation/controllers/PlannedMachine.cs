namespace Engine;

/// <summary>
/// A machine of a controller that is prepared for playback: its index, and the range of its behaviours in the controller's list.
/// </summary>
internal sealed class PlannedMachine(int index, BehaviourRange behaviours)
{
    public readonly int Index = index;
    public readonly BehaviourRange Behaviours = behaviours;
}
