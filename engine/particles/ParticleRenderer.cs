using System;

namespace Engine;

/// <summary>Draws the particles of the system on the same object. Added automatically by the system.</summary>
public sealed class ParticleRenderer : Renderer
{
    private ParticleSystem? system;

    /// <summary>Offset of each particle's image, as a fraction of the image's size.</summary>
    [field: Serialized] public Vector3 Pivot { get; set; }

    public override Bounds Bounds
    {
        get
        {
            if (System is not { ParticleCount: > 0 } found) return new Bounds(Transform.Position, default);
            var living = found.Simulation.Living;
            Vector3 min = living[0].Position, max = min;
            var size = 0f;
            foreach (ref readonly var particle in living)
            {
                min = Vector3.Min(min, particle.Position);
                max = Vector3.Max(max, particle.Position);
                size = Math.Max(size, Math.Max(particle.StartSize3D.x, particle.StartSize3D.y));
            }

            size *= MostGrowth(found);

            var bounds = Bounds.FromCorners(min, max);
            if (found.Space == ParticleSpace.Local) bounds = bounds.Transformed(Transform.DrawnLocalToWorld);
            // A rotated image extends beyond half its size, and even further if its pivot is offset.
            bounds.Expand(size * WorldSize(found) * (1.5f + Pivot.Length * 2f));
            return bounds;
        }
    }

    private ParticleSystem? System => system.Exists() ? system : system = Get<ParticleSystem>();

    protected internal override void OnCreated()
    {
        if (SharedMaterials.Length == 0) SharedMaterial = PlainMaterials.Particle;
    }

    internal override void Collect(DrawList list)
    {
        if (System is not { ParticleCount: > 0 } found) return;
        var living = found.Simulation.Living;
        var vertices = list.AddQuads(this, living.Length, Visibility.BoxOf(this).center);
        var isLocal = found.Space == ParticleSpace.Local;
        var toWorld = isLocal ? Transform.DrawnLocalToWorld : Matrix4x4.Identity;
        var scale = WorldSize(found);
        var camera = list.Camera.Transform;
        Vector3 right = camera.Right, up = camera.Up, ahead = camera.Forward;
        var sheet = new SheetReader(found.Sheet);
        for (var i = 0; i < living.Length; i++)
        {
            ref readonly var particle = ref living[i];
            var age = particle.StartLifetime > 0f ? Math.Clamp(1f - particle.RemainingLifetime / particle.StartLifetime, 0f, 1f) : 0f;
            var size = particle.StartSize3D * (scale * (found.SizeOverLifetime?.Evaluate(age) ?? 1f));
            var color = particle.StartColor;
            if (found.ColorOverLifetime is { } colors) color = (Color)color * colors.Evaluate(age);
            var center = isLocal ? toWorld.MultiplyPoint(particle.Position) : particle.Position;
            var rotation = particle.Rotation3D;
            Vector3 x, y;
            if (rotation.x == 0f && rotation.y == 0f)
            {
                var (sin, cos) = MathF.SinCos(Angles.ToRadians(rotation.z));
                x = right * cos - up * sin;
                y = right * sin + up * cos;
                center += ahead * (Pivot.z * size.z);
            }
            else
            {
                // Images that are rotated around the x or y axis have a fixed orientation in the world and don't face the camera.
                var turn = Quaternion.Euler(rotation);
                x = turn * Vector3.Right;
                y = turn * Vector3.Up;
                center += turn * Vector3.Forward * (Pivot.z * size.z);
            }

            x *= size.x * 0.5f;
            y *= size.y * 0.5f;
            center += x * (Pivot.x * 2f) + y * (Pivot.y * 2f);
            var area = sheet.Area(particle.RandomSeed, age);
            var quad = vertices.Slice(i * 4, 4);
            quad[0] = new StreamVertex(center - x - y, new Vector2(area.x, area.y), color);
            quad[1] = new StreamVertex(center - x + y, new Vector2(area.x, area.YMax), color);
            quad[2] = new StreamVertex(center + x + y, new Vector2(area.XMax, area.YMax), color);
            quad[3] = new StreamVertex(center + x - y, new Vector2(area.XMax, area.y), color);
        }
    }

    /// <summary>Returns the object's scale for particles in local space, which are scaled with it.</summary>
    private float WorldSize(ParticleSystem found) => found.Space == ParticleSpace.Local ? Math.Abs(Transform.WorldScale.x) : 1f;

    /// <summary>Returns the maximum size of a particle as a multiple of its initial size.</summary>
    private static float MostGrowth(ParticleSystem found)
    {
        if (found.SizeOverLifetime is not { } curve) return 1f;
        var most = 0f;
        foreach (var key in curve.Keys) most = Math.Max(most, key.value);
        return most;
    }

    /// <summary>Calculates which image of a texture sheet a particle shows.</summary>
    private readonly struct SheetReader(ParticleSheet sheet)
    {
        private readonly int columns = Math.Max(1, sheet.columns);
        private readonly int rows = Math.Max(1, sheet.rows);

        public Rect Area(uint seed, float age)
        {
            if (columns * rows == 1) return new Rect(0f, 0f, 1f, 1f);
            var first = sheet.startFrame.Evaluate(0f, ParticleSimulation.Share(seed, 2));
            var frame = (int)(first + age * sheet.cycles * columns * rows) % (columns * rows);
            // Images are numbered from left to right, starting with the top row.
            return new Rect(frame % columns / (float)columns, (rows - 1 - frame / columns) / (float)rows, 1f / columns, 1f / rows);
        }
    }
}
