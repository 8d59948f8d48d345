using Engine;

namespace Vimbrel.Content;

/// <summary>A corner of folded card: its position in the rest pose, and the bones that move it.</summary>
internal readonly record struct Corner(Vector3 At, BoneWeight Hold);
