using System;
using System.Collections;
using Engine;
using QuenbyCore.VFX;

namespace QuenbyCore.Particles;

/// <summary>
/// Emits particles along a shape around the object, from its start to its end within a given time, such as a growing ring or sparks along a
/// line. Shapes are defined in the object's local space and emitted in world space.
/// </summary>
public sealed class SpawnParticlesOnShape : Component
{
    public Shape shape;
    public ParticleSystem? shapedParticleSystem;

    /// <summary>Number of particles, rows and rings per unit of length.</summary>
    public float particlesPerUnit = 1f;

    /// <summary>Whether all particles are emitted in one frame.</summary>
    public bool spawnInstant;

    public float spawnTime = 1f;
    public bool loop;
    public float loopTime = 1f;

    public float length = 10f;
    public float width = 10f;
    public float radius = 10f;

    /// <summary>Opening angle of a cone in degrees.</summary>
    public float angle = 90f;

    public float startLength;
    public float startRadius;
    public Vector3 randomPositionOffset;

    public bool overrideStartSpeed;
    public bool startSpeedLocalSpace;
    public Vector3 startSpeedMin;
    public Vector3 startSpeedMax;

    /// <summary>Whether particles that are hidden from the object by a collider are omitted.</summary>
    public bool checkCollision;

    /// <summary>Whether particles without ground below them are omitted.</summary>
    public bool checkForSurface;

    public LayerMask collisionMask;
    public Vector3 collisionCheckOffset;

    /// <summary>Size factor of the particles, depending on the progress of the effect from 0 to 1.</summary>
    public Curve particleSizeMultiplier = Curve.Constant(1f);

    public Curve spawnTimeMultiplier = Curve.Constant(1f);

    /// <summary>Whether the particles of rings face away from the centre.</summary>
    public bool centerRotation;

    public bool centerRandomYRotation;
    public float centerRotationY;

    /// <summary>How far the particles lean outwards, or inwards if negative. At 1 they lie flat.</summary>
    public float centerLeanAmount;

    private Routine? loopRoutine;

    public enum Shape
    {
        Line = 0,
        Rectangle = 1,
        Circle = 2,
        Cone = 3,
    }

    public void Play()
    {
        if (!loop)
        {
            Emit();
            return;
        }

        StopRoutine(loopRoutine);
        loopRoutine = StartRoutine(Repeat());
    }

    /// <summary>Stops repeating the effect. The current repetition is completed.</summary>
    public void Stop()
    {
        if (loop) StopRoutine(loopRoutine);
    }

    public void Emit() => StartRoutine(shape switch
    {
        Shape.Rectangle => SweepRectangle(),
        Shape.Circle => SweepRings(360f),
        Shape.Cone => SweepRings(angle),
        _ => SweepLine(Vector3.Zero),
    });

    public void EmitParticle(in ParticleEmission emitParams)
    {
        var position = emitParams.Position ?? Transform.Position;
        if (checkForSurface && !SpawnOnShapeHelpers.CheckForSurface(position + Vector3.Up * 5f, 10f, collisionMask)) return;
        if (CanSeeOrigin(position)) shapedParticleSystem!.Emit(in emitParams);
    }

    public bool CanSeeOrigin(Vector3 pos) => CanSeePos(pos, Transform.Position);
    public bool CanSeePos(Vector3 pos, Vector3 target) =>
        !checkCollision || SpawnOnShapeHelpers.CanSeePos(pos, target, collisionCheckOffset, collisionMask);
    public Vector3 GetRandomPositionOffset() => SpawnOnShapeHelpers.GetRandomPositionOffset(randomPositionOffset);

    public Vector3 GetRandomVelocity()
    {
        var velocity = SpawnOnShapeHelpers.GetRandomVector(startSpeedMin, startSpeedMax);
        return startSpeedLocalSpace ? Transform.TransformDirection(velocity) : velocity;
    }

    public float GetParticleSize(float t) =>
        shapedParticleSystem!.StartSize.Evaluate(0f, SharedRandom.Value) * particleSizeMultiplier.Evaluate(t);

    private IEnumerator Repeat()
    {
        while (true)
        {
            Emit();
            yield return Wait.Seconds(loopTime);
        }
    }

    private IEnumerator SweepLine(Vector3 startPos)
    {
        ParticleEmission emission = default;
        shapedParticleSystem!.Play();
        var steps = (int)(length * particlesPerUnit);
        var start = Transform.Position + startPos;
        var end = start + Transform.Forward * length;
        var owed = 0f;
        for (var step = (int)(startLength * particlesPerUnit); step < steps; step++)
        {
            var t = (float)step / steps;
            Emit(ref emission, Vector3.Lerp(start, end, t), t);
            if (!MustWait(t, steps, ref owed)) continue;
            yield return Wait.Seconds(owed);
            owed = 0f;
        }

        // The last particle has the same size as the one before it.
        Emit(ref emission, end, null);
    }

    // Emits the rectangle as parallel lines that start and end at the same time.
    private IEnumerator SweepRectangle()
    {
        var rows = Math.Abs((int)(width * particlesPerUnit));
        var right = Transform.TransformVector(new Vector3(width * 0.5f, 0f));
        StartRoutine(SweepLine(-right));
        for (var row = 0; row < rows; row++) StartRoutine(SweepLine(right * (1f - 2f * row / rows)));
        yield break;
    }

    /// <summary>
    /// Emits a particle in the centre and rings around it. For a cone, only the part of the rings within its opening angle is emitted.
    /// </summary>
    private IEnumerator SweepRings(float opening)
    {
        ParticleEmission emission = default;
        shapedParticleSystem!.Play();
        var rings = Math.Abs((int)(radius * particlesPerUnit));
        var first = Math.Abs((int)(startRadius * particlesPerUnit));
        var owed = 0f;
        if (first == 0) Emit(ref emission, Transform.Position, 0f);
        // Without rings, only the centre is emitted, so there is nothing to wait for.
        if (rings > 0 && MustWait(0f, rings, ref owed))
        {
            yield return Wait.Seconds(owed);
            owed = 0f;
        }

        for (var ring = Math.Max(first, 1); ring < rings; ring++)
        {
            var t = (float)ring / rings;
            EmitRing(ref emission, radius * t, opening, t);
            if (!MustWait(t, rings, ref owed)) continue;
            yield return Wait.Seconds(owed);
            owed = 0f;
        }
    }

    private void EmitRing(ref ParticleEmission emission, float distance, float opening, float t)
    {
        var isWhole = shape == Shape.Circle;
        var count = Math.Abs((int)(particlesPerUnit * (opening / 360f) * distance * 2f * MathF.PI));
        if (count == 0 && !isWhole)
        {
            Emit(ref emission, Transform.TransformPoint(new Vector3(0f, 0f, distance)), t);
            return;
        }

        // In a full circle, the last position equals the first one, so it is omitted. An arc has particles at both ends.
        var last = isWhole ? count - 1 : count;
        var from = isWhole ? 90f : 90f - opening * 0.5f;
        for (var i = 0; i <= last; i++)
        {
            var (sin, cos) = MathF.SinCos((opening / count * i + from) * MathF.PI / 180f);
            if (centerRotation) Lean(ref emission, cos, sin);
            Emit(ref emission, Transform.TransformPoint(new Vector3(cos * distance, 0f, sin * distance)), t);
        }
    }

    private void Emit(ref ParticleEmission emission, Vector3 position, float? t)
    {
        emission.Position = position + GetRandomPositionOffset();
        if (t is { } at) emission.StartSize = GetParticleSize(at);
        if (overrideStartSpeed) emission.Velocity = GetRandomVelocity();
        EmitParticle(in emission);
    }

    /// <summary>
    /// Adds the duration of one step to the time owed. Returns true only when this time exceeds a frame, so that several short steps can
    /// run in the same frame.
    /// </summary>
    private bool MustWait(float t, int steps, ref float owed)
    {
        if (spawnInstant) return false;
        owed += spawnTime * spawnTimeMultiplier.Evaluate(t) / steps;
        return owed > Time.Delta;
    }

    private void Lean(ref ParticleEmission emission, float cos, float sin)
    {
        var direction = centerLeanAmount > 0f ? new Vector3(cos, 0f, sin) : new Vector3(-cos, 0f, -sin);
        var (aside, up) = MathF.SinCos(Math.Clamp(Math.Abs(centerLeanAmount), 0f, 1f) * MathF.PI * 0.5f);
        var axis = Vector3.Up * up + direction * aside;
        var spin = centerRandomYRotation ? 360f * SharedRandom.Value : centerRotationY;
        emission.Rotation3D = (Quaternion.LookRotation(axis) * Quaternion.AngleAxis(spin, Vector3.Forward)).EulerAngles;
        emission.AxisOfRotation = axis;
    }
}
