using Engine;

public static class ProjectorExtensions
{
    /// <summary>Returns the bounding box of the volume that the projector can reach.</summary>
    public static Bounds GetBounds(this Projector projector)
    {
        var height = projector.OrthographicSize;
        var volume = Bounds.FromCorners(new Vector3(-height * projector.AspectRatio, -height, projector.Near),
            new Vector3(height * projector.AspectRatio, height, projector.Far));
        return volume.Transformed(Matrix4x4.Placement(projector.Transform.Position, projector.Transform.Rotation, Vector3.One));
    }
}
