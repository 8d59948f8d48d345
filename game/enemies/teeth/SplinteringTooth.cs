/*
 * Throws the rigid bodies below it apart, and after timeToDespawn seconds plays a particle at each
 * of them and returns itself to the pool. OnCreated records the bodies with their starting poses,
 * Allocate puts them back there for the next use, and Splinter gives them their push.
 */
using System.Collections.Generic;
using Engine;

/// <summary>The pieces of a shattered tooth, which fly apart and disappear.</summary>
public sealed class SplinteringTooth : Component, IPoolable
{
    public float forceXRange = 200f;
    public float forceY = 500f;
    public float forceZRange = 200f;
    public float torqueXRange = 200f;
    public float torqueY = 500f;
    public float torqueZRange = 200f;
    public float timeToDespawn = 2f;
    public FallingToothDisappearParticle? disappearParticleTemplate;

    private readonly List<ChildPart> childParts = [];
    private float splinterTime;
    private bool isAllocated;

    public void Allocate()
    {
        foreach (var part in childParts)
        {
            (part.Transform.LocalPosition, part.Transform.LocalRotation) = (part.StartPosition, part.StartRotation);
            // Otherwise the pieces would start with the motion left over from their last use.
            part.RigidBody.Velocity = part.RigidBody.AngularVelocity = default;
        }

        // Set here as well as in Splinter, so the pieces also disappear if Splinter isn't called.
        splinterTime = Time.Now;
        isAllocated = true;
    }

    public void Free() => isAllocated = false;

    public void Splinter()
    {
        foreach (var part in childParts)
        {
            part.RigidBody.AddForce(Any(forceXRange, forceY, forceZRange));
            part.RigidBody.AddTorque(Any(torqueXRange, torqueY, torqueZRange));
        }

        splinterTime = Time.Now;
    }

    protected override void OnCreated()
    {
        var bodies = new List<RigidBody>();
        Object.GetAllInChildren(bodies);
        // The poses are recorded while the pieces are still together, because Allocate rebuilds
        // the whole tooth from them.
        foreach (var body in bodies)
            childParts.Add(new ChildPart(body, body.Transform, body.Transform.LocalPosition, body.Transform.LocalRotation));
    }

    protected override void OnStart() => PoolManager.PreAllocate(disappearParticleTemplate, 1);

    protected override void OnFrame()
    {
        if (!isAllocated || Time.Now - splinterTime <= timeToDespawn) return;
        // Done before the tooth is freed, because the particles need the places where the pieces
        // have come to rest or are still flying.
        if (disappearParticleTemplate.Exists())
            foreach (var part in childParts) PoolManager.Allocate(disappearParticleTemplate, part.Transform.Position)?.Play();
        PoolManager.Free(this);
    }

    /// <summary>
    /// Only x and z are random, to either side; y is fixed. With the default forces, a piece gets
    /// between -200 and 200 sideways and always 500 upwards.
    /// </summary>
    private static Vector3 Any(float x, float y, float z) => new(SharedRandom.Range(-x, x), y, SharedRandom.Range(-z, z));

    private readonly record struct ChildPart(RigidBody RigidBody, Transform Transform, Vector3 StartPosition, Quaternion StartRotation);
}
