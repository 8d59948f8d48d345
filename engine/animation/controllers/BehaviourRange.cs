namespace Engine;

/// <summary>The part of an animator's list of behaviours that belongs to one state or machine.</summary>
internal readonly record struct BehaviourRange(int Start, int End);
