using System;
using Engine;
using QuenbyCore.State;

/// <summary>Saves the tentacle. Called by its spawner, or by the level if it has none.</summary>
public sealed partial class Ratacle
{
    private const int MostAreas = 256;

    /// <summary>
    /// Longest plausible time until the next beat in a save, in seconds. If the saved beat is further ahead, the audio clock has restarted
    /// since then, and the beat is ignored.
    /// </summary>
    private const double LongestBeatWait = 30;

    public override void SetState(IReader reader)
    {
        Initialize();
        ForgetBeat();
        var loaded = (State)reader.ReadInt32();
        var flags = new BooleanReader(reader);
        canDamage = flags.Read();
        vulnerable = flags.Read();
        bool isVisible = flags.Read(), wasInCombat = flags.Read(), isWaiting = flags.Read(), isGroundOpen = flags.Read();
        isDying = flags.Read();
        forceHidden = flags.Read();
        hasDied = flags.Read();
        hasAttacked = flags.Read();
        hasCompletedAttack = flags.Read();
        shadowActive = flags.Read();
        // A tentacle that was about to attack when the game was saved has to try again, because another one may be waiting to attack by
        // now.
        CurrentState = loaded == State.Targeting ? State.Angry : loaded;
        if (isWaiting)
        {
            var moment = (double)reader.ReadSingle();
            if (state == State.WillAppear && moment - DeprecatedAudioManager.DspTime < LongestBeatWait) dspWaitUntil = moment;
        }

        SetVisible(isVisible);
        if (wasInCombat) ActivateCombat();
        else if (inCombat)
        {
            inCombat = false;
            CombatManager.Instance?.RemoveCombatant(this);
        }

        if (groundEffectInstance.Exists()) PoolManager.Free(groundEffectInstance);
        groundEffectInstance = null;
        if (isGroundOpen)
        {
            OpenGround();
            groundEffectInstance?.SetState(reader);
        }

        setup.controlledTransform.SetState(reader);
        if (setup.hitPusher.Exists()) setup.hitPusher.Active = false;
        // The idle sound is stopped here. It starts again when the animator reports the idle state.
        setup.idleAudio.SafeStop();
        setup.animator.DoReset();
        setup.animator.SetState(reader, SaveValueType.Int, SaveValueType.Float);
        Health = reader.ReadInt32();
        spawnRadius = reader.ReadSingle();
        attackWaitTimer = reader.ReadSingle();
        weakTimer = reader.ReadSingle();
        hideTimer = reader.ReadSingle();
        hideDuration = reader.ReadSingle();
        attackWaitDuration = reader.ReadSingle();
        areaPositions.Clear();
        for (var left = Math.Min(reader.ReadInt32(), MostAreas); left > 0; left--) areaPositions.Add(reader.ReadVector3());
        setup.deathOrbSpawner.OrNull()?.SetState(reader);

        canRotate = state is State.Idle or State.Angry;
        stuckAnimationTimer = 0f;
        setup.headCollider.Enabled = vulnerable;
        SetDamaging(canDamage && state == State.HasAttacked);
        setup.attackTarget.OrNull()?.SetT(0f);
    }

    public override void GetState(IWriter writer)
    {
        writer.Write((int)state);
        using (var flags = new BooleanWriter(writer))
        {
            flags.Write(canDamage);
            flags.Write(vulnerable);
            flags.Write(IsVisible);
            flags.Write(inCombat);
            flags.Write(dspWaitUntil is not null);
            flags.Write(groundEffectInstance.Exists());
            flags.Write(isDying);
            flags.Write(forceHidden);
            flags.Write(hasDied);
            flags.Write(hasAttacked);
            flags.Write(hasCompletedAttack);
            flags.Write(shadowActive);
        }

        if (dspWaitUntil is { } moment) writer.Write((float)moment);
        if (groundEffectInstance.Exists()) groundEffectInstance.GetState(writer);
        setup.controlledTransform.GetState(writer);
        setup.animator.GetState(writer);
        writer.Write(health);
        writer.Write(spawnRadius);
        writer.Write(attackWaitTimer);
        writer.Write(weakTimer);
        writer.Write(hideTimer);
        writer.Write(hideDuration);
        writer.Write(attackWaitDuration);
        writer.Write(areaPositions.Count);
        foreach (var area in areaPositions) writer.Write(area);
        setup.deathOrbSpawner.OrNull()?.GetState(writer);
    }
}
