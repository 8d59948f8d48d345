namespace Engine;

/// <summary>A saved preference: a text or, if the text is null, a number.</summary>
internal readonly record struct PreferenceValue(string? Text, int Number);
