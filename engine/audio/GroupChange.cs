namespace Engine;

/// <summary>A new volume of a group: set from outside, or moved by a snapshot within so many seconds.</summary>
internal readonly record struct GroupChange(GroupLevel Level, float Factor, bool IsSnapshot, float Seconds);
