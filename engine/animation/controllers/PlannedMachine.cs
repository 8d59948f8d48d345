namespace Engine;

/// <summary>A machine with its place among all machines and its behaviours' place among all behaviours.</summary>
internal sealed class PlannedMachine(int index, BehaviourRange behaviours)
{
    public readonly int Index = index;
    public readonly BehaviourRange Behaviours = behaviours;
}
