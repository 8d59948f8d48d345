using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>A ring on the ground. When the hero runs out of it towards a connection, he jumps to that connection's target.</summary>
public sealed class JumpPoint : ActivatableStateBehaviour, IJumpTarget
{
    /// <summary>Height in metres above or below the centre up to which the hero counts as inside the ring.</summary>
    private const float Height = 1f;

    public float radius = 1f;
    public JumpPointConnection[] connections = [];

    /// <summary>Sent when the hero has jumped to this point.</summary>
    public BehaviourTriggerCollection onPointReached = new();

    private bool hasJumpCompleted;
    private bool containsPlayer;

    public override IEnumerable<IActivationNode> Receivers => onPointReached.Receivers;

    public void ResetJump() => hasJumpCompleted = false;

    public void OnPointReachedCallback()
    {
        hasJumpCompleted = true;
        onPointReached.Invoke(this, true, 0f);
    }

    public bool IsInCircle(Vector3 position) =>
        MathF.Abs(position.y - Transform.Position.y) <= Height
            && VectorUtility.SquareDistanceXZ(position, Transform.Position) < radius * radius;

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
        SaveManager.OnPostLoad += NotePlayer;
        NotePlayer();
    }

    protected override void OnDestroyed() => SaveManager.OnPostLoad -= NotePlayer;

    protected override void OnFrame()
    {
        if (!PlayerManager.PlayerExists) return;
        var wasInside = containsPlayer;
        NotePlayer();
        if (wasInside && !containsPlayer) TryJump(PlayerManager.Position);
    }

    // Stores whether the hero is inside the ring. Also called after loading a save, so that his new position isn't mistaken for running out
    // of the ring.
    private void NotePlayer() => containsPlayer = PlayerManager.PlayerExists && IsInCircle(PlayerManager.Position);

    private void TryJump(Vector3 position)
    {
        if (!isAppearingEnabled || !PlayerManager.CanJump || FindConnection(position) is not { } connection) return;
        PlayerManager.Jumping?.Jump(connection.CreateJump(PlayerManager.Position));
    }

    /// <summary>Returns the connection closest to the hero's direction, or null if he isn't running towards any.</summary>
    private JumpPointConnection? FindConnection(Vector3 position)
    {
        JumpPointConnection? found = null;
        var least = float.PositiveInfinity;
        foreach (var connection in connections)
        {
            if (!connection.target.Exists()) continue;
            var angle = Vector3.Angle((position - Transform.Position).x0z(), (connection.TargetPosition - Transform.Position).x0z());
            if (angle * 2f >= connection.angle || angle >= least) continue;
            (found, least) = (connection, angle);
        }

        return found;
    }

    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay)
    {
    }

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
    }

    public override void Propagate()
    {
        base.Propagate();
        onPointReached.Propagate(this, hasJumpCompleted, 0f);
    }

    public override void SetState(IReader reader)
    {
        var (wasEnabled, hasCompleted) = reader.ReadFlags();
        SetState(wasEnabled);
        hasJumpCompleted = hasCompleted;
    }

    public override void GetState(IWriter writer) => writer.WriteFlags(isEnabled, hasJumpCompleted);
}
