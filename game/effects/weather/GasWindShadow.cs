/*
 * Accelerates gas particles along a wind direction and slides a shadow projector up or down.
 * OnFrame polls the state behaviour on the parent object: a change of AppearEnabled starts a
 * slide, and while the behaviour is disabled and a wind origin exists, the particles are pushed.
 * The wind is calculated in OnStart and when WindOrigin is set, so writing to the field or moving
 * the origin later doesn't update it.
 */
using System;
using System.Collections;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// Makes the remaining particles of a dispersed gas cloud drift away from the windmill. Also shows and hides the cloud's shadow.
/// </summary>
public sealed class GasWindShadow : Component
{
    private const float SlideTime = 4f, SlideHeight = 5f;

    /// <summary>Projects the cloud's shadow onto the ground. When raised, the shadow disappears.</summary>
    public Transform? shadowProjector;

    public Transform? windOrigin;
    public float windSpeed = 0.5f;

    private Vector3 shadowStart;
    private Vector3 wind = Vector3.Right;
    private ParticleSystem? gas;
    private Particle[] particles = [];
    private ActivatableStateBehaviour? cloud;
    private bool playing = true;

    public Transform? WindOrigin
    {
        get => windOrigin;
        set
        {
            windOrigin = value;
            wind = GetWind();
        }
    }

    /// <summary>
    /// A particle with 3 of its 5 seconds remaining has an age of 2, so a force of 0.5 adds 1 to
    /// its speed per second.
    /// </summary>
    public void AddForceOnParticles(Vector3 force)
    {
        if (!gas.Exists()) return;
        // Particles in local space have velocities relative to the system's rotation, so the world
        // force is rotated into that space.
        if (gas.Space == ParticleSpace.Local) force = Quaternion.Inverse(gas.Transform.Rotation) * force;
        var count = gas.GetParticles(particles);
        // The acceleration increases with a particle's age, because older particles are thinner and more easily blown away.
        for (var i = 0; i < count; i++)
            particles[i].Velocity += force * (Time.Delta * (particles[i].StartLifetime - particles[i].RemainingLifetime));
        gas.SetParticles(particles.AsSpan(0, count));
    }

    public void ToggleShadow(bool isShown)
    {
        // Two slides at once would both set the position. The new slide begins at the current
        // height, so reversing midway causes no jump.
        StopAllRoutines();
        StartRoutine(Slide(isShown));
    }

    protected override void OnStart()
    {
        if (shadowProjector.Exists()) shadowStart = shadowProjector.Position;
        gas = Get<ParticleSystem>();
        particles = new Particle[gas?.MaxParticles ?? 0];
        cloud = Transform.Parent.OrNull()?.Get<ActivatableStateBehaviour>();
        wind = GetWind();
    }

    protected override void OnFrame()
    {
        if (!cloud.Exists()) return;
        // Stores the new state within the call, so each change starts just one slide.
        if (cloud.AppearEnabled != playing) ToggleShadow(playing = cloud.AppearEnabled);
        if (!cloud.Enabled && windOrigin.Exists()) AddForceOnParticles(wind);
    }

    private Vector3 GetWind() => windOrigin.Exists() ? (Transform.Position - windOrigin.Position).Normalized * windSpeed : Vector3.Right;

    private IEnumerator Slide(bool isShown)
    {
        if (!shadowProjector.Exists()) yield break;
        Vector3 from = shadowProjector.Position, to = isShown ? shadowStart : shadowStart + Vector3.Up * SlideHeight;
        for (var passed = 0f; passed < SlideTime; passed += Time.Delta)
        {
            shadowProjector.Position = Vector3.Lerp(from, to, MathUtility.Clamp01(passed / SlideTime));
            yield return Wait.FrameEnd;
        }

        shadowProjector.Position = to;
    }
}
