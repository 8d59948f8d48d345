using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Throws an exception if the player has control, but the hero is stuck, off the navmesh or not on the ground.</summary>
/// <param name="player">Simulated player that tries every direction when the hero stands still.</param>
/// <param name="step">Runs one frame.</param>
public sealed class Foothold(Wanderer player, Action step)
{
    private const double LongestOffGround = 1.0, LongestStandstill = 1.2, LongestInOneCorner = 120.0, LongestScene = 60.0;

    /// <summary>Attempts to move before the hero counts as stuck. Enemies and machines may block him for a few seconds.</summary>
    private const int Attempts = 6;

    /// <summary>Seconds for which each condition, such as a standstill, has lasted without interruption.</summary>
    private readonly Dictionary<string, double> lasting = [];

    private Vector3 lastPosition, corner;

    private static bool HasControl => PlayerManager.PlayerExists && !SceneManager.IsUnderWay && PlayerManager.CanWalk;

    /// <summary>Must be called once after each frame with the frame's duration in seconds.</summary>
    public void Check(double frame)
    {
        if (SceneManager.IsUnderWay || TimeManager.IsPaused || !PlayerManager.PlayerExists)
        {
            lasting.Clear();
            return;
        }

        var position = PlayerManager.Position;
        var isMoving = Distance(position, lastPosition) > 0.04f;
        if (isMoving) lastPosition = position;
        var isElsewhere = Vector3.Distance(position, corner) > 2.5f;
        if (isElsewhere) corner = position;

        var isLocked = HasControl && PlayerManager.Movement!.NavigationLocked;
        var hasMesh = Navigation.FindNearest(position, 4f, out var mesh);
        var hasGround = PlayerMovement.GroundSpherePosition(position, out var ground);
        Limit("the player has no control", !HasControl, LongestScene);
        Limit("the hero is off the navmesh", isLocked && (!hasMesh || Distance(mesh.Position, position) > 0.15f), LongestOffGround);
        Limit("the hero is below the navmesh", isLocked && hasMesh && mesh.Position.y - position.y > 0.6f, LongestOffGround);
        Limit("the hero floats or sinks", HasControl && (!hasGround || MathF.Abs(ground.y - position.y) > 0.35f), LongestOffGround);
        Limit($"the hero doesn't get away from {corner}", HasControl && !isElsewhere, LongestInOneCorner);
        if (!HasLasted("standstill", HasControl && !isMoving, LongestStandstill)) return;
        lasting.Clear();
        for (var attempts = 1; !CanMove(); attempts++)
            if (attempts == Attempts) throw new InvalidOperationException($"the hero can't move away from {position}");

        void Limit(string fault, bool isThere, double longest)
        {
            if (HasLasted(fault, isThere, longest))
                throw new InvalidOperationException($"{fault} for more than {longest} s; the hero's state is {PlayerManager.State}");
        }

        bool HasLasted(string condition, bool isThere, double seconds) =>
            (lasting[condition] = isThere ? lasting.GetValueOrDefault(condition) + frame : 0.0) > seconds;
    }

    private bool CanMove()
    {
        var start = PlayerManager.Position;
        var hasMoved = false;
        for (var direction = 0; direction < 8 && !hasMoved; direction++)
        {
            player.LetGo(Quaternion.Euler(0f, direction * 45f, 0f) * Vector3.Forward);
            for (var frames = 0; frames < 20 && !hasMoved; frames++)
            {
                step();
                hasMoved = !HasControl || Distance(PlayerManager.Position, start) > 0.05f;
            }
        }

        player.LetGo();
        return hasMoved;
    }

    private static float Distance(Vector3 a, Vector3 b) => VectorUtility.DistanceXZ(a, b);
}
