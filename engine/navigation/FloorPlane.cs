namespace Engine;

/// <summary>The plane of a navmesh triangle, which gives the height at any position.</summary>
internal readonly struct FloorPlane(double height, double slopeX, double slopeZ)
{
    public double HeightAt(double x, double z) => height + slopeX * x + slopeZ * z;

    public static FloorPlane Through(Vector3 a, Vector3 b, Vector3 c)
    {
        var normal = Double3.Cross((Double3)b - a, (Double3)c - a);
        double slopeX = -normal.X / normal.Y, slopeZ = -normal.Z / normal.Y;
        return new FloorPlane(a.y - slopeX * a.x - slopeZ * a.z, slopeX, slopeZ);
    }
}
