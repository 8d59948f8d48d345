using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>
/// Makes a red bell swing and ring softly from time to time while the hero is near it and the wind-up man waits to be called. Without this
/// hint, some players only search for another way.
/// </summary>
public sealed class BeckoningBell : Component
{
    /// <summary>Seconds until the bell rings for the first time, and between two rings.</summary>
    private const float Patience = 4f, Pause = 5f;

    /// <summary>Maximum angle of the swing in degrees, its frequency in radians per second, and its duration in seconds.</summary>
    private const float Swing = 30f, Pace = 12f, Fades = 1.6f;

    /// <summary>The swinging part of the bell. While it swings after a hit, this component doesn't move it.</summary>
    public TransformPingable cup = null!;
    public ControlledAudioSource voice = null!;

    /// <summary>The positions at which the wind-up man waits to be called by this bell.</summary>
    public Transform[] stops = [];

    /// <summary>Two opposite corners of the area from which the hero can reach the bell.</summary>
    public Vector3 low;
    public Vector3 high;

    private float waited;
    private float rang = float.PositiveInfinity;

    private bool IsWanted => PlayerManager.PlayerExists && VariableManager.Get(Variable.IsTrainManStuck) == 0
        && IsInside(PlayerManager.Position) && Array.Exists(stops, HatBridge.IsManAt);

    protected override void OnFrame()
    {
        waited = IsWanted ? waited + Time.Delta : 0f;
        rang += Time.Delta;
        if (waited > Patience && rang > Pause)
        {
            rang = 0f;
            voice.Play();
        }

        if (rang > Fades || cup.IsMoving || cup.IsGoingForward) return;
        cup.Transform.LocalRotation = Quaternion.Euler(0f, 0f, Swing * MathF.Sin(rang * Pace) * (1f - rang / Fades));
    }

    private bool IsInside(Vector3 place) => place.x > low.x && place.x < high.x && place.z > low.z && place.z < high.z;
}
