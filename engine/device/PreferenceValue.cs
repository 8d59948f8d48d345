namespace Engine;

/// <summary>A stored text, or a stored number when there is no text.</summary>
internal readonly record struct PreferenceValue(string? Text, int Number);
