/*
 * Takes a bauble through its states: Allocate starts a delay, OnFrame then waits for the hero to
 * come within the radius, and Travel flies to him, adds one XP and returns the bauble to the pool.
 * Reset clears the flight data on allocation and on release, so that nothing carries over to the
 * next use.
 */
using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>A pooled collectible that flies to the hero when he comes near.</summary>
public sealed class Bauble : Component, IPoolable
{
    public BaubleType type;

    /// <summary>Seconds for which a new bauble stays in place, so that the player can see it.</summary>
    public float spawnDelay = 1f;

    public float radius = 5f;

    /// <summary>The point at which the bauble reaches the hero, relative to his position.</summary>
    public Vector3 playerOffset = new(0f, 0.8f, 0f);

    public float moveDuration = 1f;
    public ExtendedCurve moveInterpolation = new(Interpolation.Linear);
    public ControlledAudioSource? onRecievedAudio;

    private Animator? animator;
    private BaubleState state;
    private float activatedTime;
    /// <summary>
    /// Start of the flight, set when the hero comes near and not at spawning. The end follows the
    /// hero in each frame.
    /// </summary>
    private Vector3 spawnPosition;
    private float t;

    public enum BaubleState
    {
        Stopped = 0,
        SpawnDelayed = 1,
        Activatable = 2,
        Traveling = 3,
    }

    /// <summary>
    /// Cleared by both Allocate and Free, so subscribers must register again after each allocation.
    /// </summary>
    public event Action? OnFree;

    public void Allocate()
    {
        OnFree = null;
        Reset(BaubleState.SpawnDelayed);
        activatedTime = Time.Now + spawnDelay;
    }

    public void Free()
    {
        OnFree?.Invoke();
        OnFree = null;
        Reset(BaubleState.Stopped);
    }

    protected override void OnCreated()
    {
        // Must come before Reset, which switches the animator off.
        animator = GetInChildren<Animator>(includeInactive: true);
        Reset(BaubleState.Stopped);
    }

    protected override void OnFrame()
    {
        switch (state)
        {
            case BaubleState.SpawnDelayed when Time.Now > activatedTime:
                state = BaubleState.Activatable;
                break;
            // Compares squares to avoid a root: a radius of 5 means a squared distance below 25.
            // The playerOffset isn't included.
            case BaubleState.Activatable when PlayerManager.PlayerExists
                && (PlayerManager.Position - Transform.Position).SqrLength < radius * radius:
                (t, spawnPosition, state) = (0f, Transform.Position, BaubleState.Traveling);
                break;
            case BaubleState.Traveling:
                Travel();
                break;
        }
    }

    private void Travel()
    {
        // With a duration of 2 seconds and a frame of 0.02, t grows by 0.01. A duration of 0 or
        // less completes the flight in one frame and avoids a division by zero.
        t = MathUtility.MoveTowards(t, 1f, moveDuration > 0f ? Time.Delta / moveDuration : 1f);
        Transform.Position = moveInterpolation.Get(spawnPosition, PlayerManager.Position + playerOffset, t);
        if (t < 1f) return;
        if (onRecievedAudio.Exists()) onRecievedAudio.Play();
        if (PlayerManager.Health is { } health) health.XP++;
        PoolManager.Free(this);
    }

    private void Reset(BaubleState state)
    {
        if (animator.Exists()) animator.Enabled = state != BaubleState.Stopped;
        (this.state, spawnPosition, t) = (state, default, 0f);
    }
}
