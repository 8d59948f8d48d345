using Engine;

namespace Vimbrel.Content;

/// <summary>A corner of folded card: where it is at rest, and which bones hold it.</summary>
internal readonly record struct Corner(Vector3 At, BoneWeight Hold);
