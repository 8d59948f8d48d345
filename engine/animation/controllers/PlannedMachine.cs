namespace Engine;

/// <summary>A controller's machine, prepared for playback, with the range of its behaviours in the controller's list.</summary>
internal sealed class PlannedMachine(int index, BehaviourRange behaviours)
{
    public readonly int Index = index;
    public readonly BehaviourRange Behaviours = behaviours;
}
