using Engine;

/// <summary>Unused. Formerly moved the camera with the number pad, and is kept so that old scenes can be loaded.</summary>
public sealed class DebugMoveCamera : Component;
