using Engine;

/// <summary>Once moved the camera by the number pad. It rests, and only keeps its place in old scenes.</summary>
public sealed class DebugMoveCamera : Component;
