namespace Engine;

/// <summary>A new volume of a mixer group: either set by name, or reached by a snapshot transition of the given duration.</summary>
internal readonly record struct GroupChange(GroupLevel Level, float Factor, bool IsSnapshot, float Seconds);
