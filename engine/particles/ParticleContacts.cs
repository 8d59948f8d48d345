using System;

namespace Engine;

/// <summary>Lets particles bounce off colliders, and reports contacts with colliders and triggers.</summary>
internal static class ParticleContacts
{
    /// <summary>
    /// If a particle hit an obstacle in its last step, moves it back to the contact and reflects its velocity. Returns whether it hit
    /// anything.
    /// </summary>
    public static bool Touch(ParticleSystem system, ref Particle particle, Vector3 from)
    {
        var toWorld = system.Space == ParticleSpace.Local ? system.Transform.LocalToWorld : Matrix4x4.Identity;
        Vector3 start = toWorld.MultiplyPoint(from), end = toWorld.MultiplyPoint(particle.Position);
        var way = end - start;
        var length = way.Length;
        if (system.CollisionLayers == 0 || length == 0f || !Physics.RayCast(start, way, out var hit, length, system.CollisionLayers))
            return false;
        var toOwn = system.Space == ParticleSpace.Local ? system.Transform.WorldToLocal : Matrix4x4.Identity;
        var normal = toOwn.MultiplyVector(hit.Normal).Normalized;
        particle.Velocity = Vector3.Reflect(particle.Velocity, normal) * system.Bounce;
        particle.Position = toOwn.MultiplyPoint(hit.Point) + normal * 0.01f;
        Tell(system.Object, hit.Collider.Object);
        Tell(hit.Collider.Object, system.Object);
        return true;
    }

    /// <summary>Returns whether a position is inside the bounding box of any of the system's triggers.</summary>
    public static bool IsInTrigger(ParticleSystem system, Vector3 position)
    {
        var place = system.Space == ParticleSpace.Local ? system.Transform.TransformPoint(position) : position;
        foreach (var trigger in system.Triggers)
            if (trigger.Exists() && trigger.Bounds.Contains(place)) return true;
        return false;
    }

    public static void TellTrigger(ParticleSystem system)
    {
        var components = system.Object.ComponentList;
        for (var i = 0; i < components.Count; i++)
            if (!components[i].IsDestroyed) Guard.Call(components[i], static c => c.OnParticleTrigger());
    }

    private static void Tell(SceneObject target, SceneObject other)
    {
        for (var i = 0; i < target.ComponentList.Count; i++)
        {
            var component = target.ComponentList[i];
            if (component.IsDestroyed) continue;
            try
            {
                component.OnParticleCollision(other);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, component);
            }
        }
    }
}
