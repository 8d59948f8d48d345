namespace Engine;

/// <summary>Where the behaviours of one state or machine stand in an animator's list.</summary>
internal readonly record struct BehaviourRange(int Start, int End);
