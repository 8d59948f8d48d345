namespace Engine;

/// <summary>A baked animation clip whose tracks are assigned to the slots of a <see cref="Pose"/>.</summary>
internal sealed class BoundClip(BakedClip clip, BoundClip.Vector[] vectors, BoundClip.Rotation[] rotations, BoundClip.Shape[] shapes)
{
    public readonly BakedClip Clip = clip;
    public readonly Vector[] Vectors = vectors;
    public readonly Rotation[] Rotations = rotations;
    public readonly Shape[] Shapes = shapes;

    internal readonly record struct Vector(Vector3[] Values, int Slot);

    internal readonly record struct Rotation(Quaternion[] Values, int Slot);

    internal readonly record struct Shape(float[] Values, int Slot);
}
