using System;
using Engine;
using QuenbyCore.State;

/// <summary>Saves the toad together with its queued actions and its projectiles.</summary>
public sealed partial class Creep
{
    // The outputs whose states are saved as the bits of one byte, in this order.
    private BehaviourTriggerCollection[] LatchedOutputs =>
        [loomTargets, crushHitTargets, struckInvulnerableTargets, hurtTargets, descentTargets, landTargets, hidingTargets, shootTargets];

    private BehaviourTriggerCollection[] FlaggedOutputs => [flipToBackTargets, flipToFeetTargets, crushVulnerableStartTargets];

    public override void SetState(IReader reader)
    {
        Position = reader.ReadVector3();
        for (var i = projectiles.Count - 1; i >= 0; i--) PoolManager.Free(projectiles[i]);
        projectiles.Clear();
        actionQueue.Clear();
        animator.SetState(reader, SaveValueType.Byte);
        state = (CreepState)reader.ReadByte();
        byte flags = reader.ReadByte(), fired = reader.ReadByte();
        for (var i = 0; i < LatchedOutputs.Length; i++) SetLatch(LatchedOutputs[i], BooleanPacker.Get(fired, i));
        for (var i = 0; i < FlaggedOutputs.Length; i++) SetLatch(FlaggedOutputs[i], BooleanPacker.Get(flags, i + 2));
        firesProjectiles = BooleanPacker.Get(flags, 6);
        if (BooleanPacker.Get(flags, 0)) reader.ReadDouble();
        var moment = BooleanPacker.Get(flags, 1) ? reader.ReadSingle() : 0f;
        for (int left = reader.ReadByte(); left > 0; left--) actionQueue.Enqueue((CreepAction)reader.ReadByte());
        for (int left = reader.ReadByte(); left > 0; left--)
        {
            if (TakeProjectile(Position) is not { } projectile) return;
            projectile.SetState(reader);
        }

        shadowInterpolator.OrNull()?.SetState(reader);
        RenderersEnabled = BooleanPacker.Get(flags, 5);
        harmableCollider.Enabled = state is >= CreepState.CrushHit and <= CreepState.GettingUpEnd;
        WaitAgain(moment);
    }

    public override void GetState(IWriter writer)
    {
        writer.Write(Position);
        animator.GetState(writer);
        writer.WriteByte((int)state);
        byte flags = 0, fired = 0;
        flags = BooleanPacker.Set(flags, 0, dspWaitUntil is not null);
        flags = BooleanPacker.Set(flags, 1, waitUntil is not null);
        for (var i = 0; i < FlaggedOutputs.Length; i++) flags = BooleanPacker.Set(flags, i + 2, HasFired(FlaggedOutputs[i]));
        flags = BooleanPacker.Set(flags, 5, renderersEnabled);
        flags = BooleanPacker.Set(flags, 6, firesProjectiles);
        for (var i = 0; i < LatchedOutputs.Length; i++) fired = BooleanPacker.Set(fired, i, HasFired(LatchedOutputs[i]));
        writer.Write(flags);
        writer.Write(fired);
        if (dspWaitUntil is { } beat) writer.Write(beat);
        if (waitUntil is { } moment) writer.Write(moment);
        var actions = Math.Min(actionQueue.Count, byte.MaxValue);
        writer.WriteByte(actions);
        foreach (var action in actionQueue)
            if (actions-- > 0) writer.WriteByte((int)action);
        writer.WriteByte(projectiles.Count);
        foreach (var projectile in projectiles) projectile.GetState(writer);
        shadowInterpolator.OrNull()?.GetState(writer);
    }

    private bool HasFired(BehaviourTriggerCollection output) => latches[Array.IndexOf(outputs, output)];
    private void SetLatch(BehaviourTriggerCollection output, bool hasFired) => latches[Array.IndexOf(outputs, output)] = hasFired;

    /// <summary>
    /// Makes the toad wait for a beat again after a save has been loaded. The clocks may have restarted, so the toad looks for the next
    /// beat, but never waits longer than usual.
    /// </summary>
    private void WaitAgain(float moment)
    {
        (dspWaitUntil, waitUntil, hasToFindBeat) = (null, null, true);
        var longest = state switch
        {
            CreepState.CrushStart => StandingImpact,
            CreepState.CrushVulnerableStart => VulnerableImpact,
            CreepState.Vulnerable => vulnerableDuration,
            _ => 0f,
        };
        if (longest > 0f && moment > Time.Now) waitUntil = moment - Time.Now > longest ? Time.Now : moment;
    }
}
