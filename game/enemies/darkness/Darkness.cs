/*
 * Moves a pooled wave of darkness from a start point to an end point and fades it along the way.
 * Activate takes the settings from the spawner, after which OnPhysicsStep waits for the delay,
 * moves the wave and finally returns it to the pool, while OnFrame updates its appearance.
 * ResetDarkness ends it early by fading it out. Both loops do nothing while data is null, as it is
 * after Free.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>A wave of darkness, which is saved by its spawner.</summary>
public sealed class Darkness : Component, IPoolable, IState
{
    /// <summary>Speed at which the wave fades out, per second.</summary>
    private const float FadeSpeed = 5f;

    public ControlledTransform controlledTransform = null!;
    public DarknessColliders? colliderController;
    public DarknessWaveAppearance darknessAppearance = null!;
    public ControlledAudioSource? audio;

    private readonly SafeAction<Darkness> onPathEnd = new();
    private DarknessSpawner? spawner;
    private DarknessSpawner.DarknessData? data;
    private State state;
    private float fadeT;
    private float moveT;
    private float initTime;
    private bool willReset;

    public enum State
    {
        None = 0,
        Wait = 1,
        Moving = 2,
        Completed = 3,
    }

    /// <summary>
    /// Share of the path per second: 4 s gives 0.25. Without a positive duration it is infinite.
    /// </summary>
    public float Speed => data is { durationForward: > 0f } ? 1f / data.durationForward : float.PositiveInfinity;
    public State CurrentState => state;

    public void Activate(DarknessSpawner owner, Action<Darkness> pathEnd)
    {
        (spawner, data, initTime, willReset, moveT) = (owner, owner.setup, Time.Now, false, 0f);
        // A missing start falls back to the spawner's position and a missing end to the start. The
        // direction is then zero in the latter case, and the wave keeps its old rotation.
        Vector3 start = data.points.start.Exists() ? data.points.start.Position : owner.Position, end = data.points.end.Exists()
            ? data.points.end.Position : start;
        var direction = (end - start).Normalized;
        controlledTransform.WarpPosition(start);
        if (direction != default(Vector3)) controlledTransform.WarpForward(direction);
        state = State.Wait;
        onPathEnd.Subscribe(pathEnd);
        darknessAppearance.Setup(data);
        darknessAppearance.SetT(0f);
        colliderController.OrNull()?.Setup(direction, data);
        audio.OrNull()?.Play();
    }

    /// <summary>Makes the wave fade out and disappear.</summary>
    public void ResetDarkness() => willReset = true;

    public void Allocate()
    {
    }

    public void Free()
    {
        audio.OrNull()?.Stop();
        onPathEnd.Clear();
        // Kept in a local because the field is cleared before Forget is called, so the spawner is
        // handed a wave that is already reset.
        var owner = spawner;
        (state, data, spawner) = (State.None, null, null);
        owner.OrNull()?.Forget(this);
    }

    protected override void OnPhysicsStep()
    {
        if (data is null) return;
        switch (state)
        {
            case State.Wait when Time.Now > initTime + data.delayForward:
                (state, moveT) = (State.Moving, 0f);
                break;
            case State.Moving:
                Move(data);
                break;
            case State.Completed:
                state = State.None;
                // Must come before the wave is freed, because Free clears the subscribers. A wave
                // that has faded out is freed without this call.
                onPathEnd.Invoke(this);
                PoolManager.Free(this);
                break;
        }
    }

    protected override void OnFrame()
    {
        if (data is null) return;
        if (!willReset) fadeT = data.fadeCurve?.Get(moveT) ?? fadeT;
        else if (fadeT < 0f)
        {
            // The test comes before the subtraction, so the wave is shown once at 0 before it
            // goes. From 1, the fade takes about 0.2 s, and the wave keeps moving meanwhile.
            PoolManager.Free(this);
            return;
        }
        else fadeT -= FadeSpeed * Time.Delta;
        darknessAppearance.SetT(Math.Clamp(fadeT, 0f, 1f));
    }

    private void Move(DarknessSpawner.DarknessData way)
    {
        moveT = MathUtility.MoveTowards(moveT, 1f, Speed * Time.PhysicsStep);
        var share = way.interpolationForward.Get(moveT);
        if (way.points is { start: { IsDestroyed: false } start, end: { IsDestroyed: false } end })
            controlledTransform.Position = Vector3.Lerp(start.Position, end.Position, Math.Clamp(share, 0f, 1f));
        // The curve's value decides, not moveT, so the curve has to reach 1 for the wave to
        // complete. This also holds if a point has been destroyed and the wave stands still.
        if (share >= 1f) state = State.Completed;
    }

    /// <summary>
    /// Neither the position nor data is read. Activate must have set data for the wave to go on,
    /// and the next Move derives the position from moveT.
    /// </summary>
    public void SetState(IReader reader)
    {
        state = (State)reader.ReadByte();
        if (state != State.None)
        {
            moveT = reader.ReadSingle();
            willReset = new BooleanReader(reader).Read();
        }

        audio.OrNull()?.SetState(reader);
    }

    public void GetState(IWriter writer)
    {
        writer.WriteByte((int)state);
        if (state != State.None)
        {
            writer.Write(moveT);
            // Disposed at the end of this block, and so before the audio state is written.
            using var flags = new BooleanWriter(writer);
            flags.Write(willReset);
        }

        audio.OrNull()?.GetState(writer);
    }
}
