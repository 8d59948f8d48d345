using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>
/// Makes a bell or a crank move and sound from time to time while the hero is near it and the wind-up man can't go on without it. Without
/// this hint, some players only search for another way.
/// </summary>
public sealed class Beckoning : Component
{
    /// <summary>Seconds until the first hint, and between two hints.</summary>
    private const float Patience = 4f, Pause = 5f;

    /// <summary>The frequency of the swing in radians per second, and its duration in seconds.</summary>
    private const float Pace = 12f, Fades = 1.6f;

    /// <summary>The part that swings, and the component that moves it when the hero strikes it, if any.</summary>
    public Transform part = null!;
    public TransformPingable? mover;

    /// <summary>Maximum angle of the swing in degrees.</summary>
    public float swing = 30f;

    public ControlledAudioSource voice = null!;

    /// <summary>The positions at which the wind-up man waits for this object.</summary>
    public Transform[] stops = [];

    /// <summary>Whether he waits for it while his track leads nowhere, or while it leads on.</summary>
    public bool whileStuck;

    /// <summary>Two opposite corners of the area from which the hero can reach the object.</summary>
    public Vector3 low;
    public Vector3 high;

    private float waited;
    private float since = float.PositiveInfinity;

    private bool IsWanted => PlayerManager.PlayerExists && IsInside(PlayerManager.Position)
        && VariableManager.Get(Variable.IsTrainManStuck) != 0 == whileStuck && Array.Exists(stops, HatBridge.IsManAt);

    private bool IsInUse => mover is { IsMoving: true } or { IsGoingForward: true } || PlayerManager.InState(PlayerState.Interacting);

    protected override void OnFrame()
    {
        waited = IsWanted ? waited + Time.Delta : 0f;
        since += Time.Delta;
        if (IsInUse) since = Fades;
        if (waited > Patience && since > Pause)
        {
            since = 0f;
            voice.Play();
        }

        if (since < Fades) part.LocalRotation = Quaternion.Euler(0f, 0f, swing * MathF.Sin(since * Pace) * (1f - since / Fades));
    }

    private bool IsInside(Vector3 place) => place.x > low.x && place.x < high.x && place.z > low.z && place.z < high.z;
}
