/*
 * Writes the rat's state to a save and restores it from there. Both methods go through the values
 * in the same order, and many values are present only in certain cases, so SetState needs the
 * state, the health and the flags before it can tell which ones follow. A change to one method
 * needs the matching change in the other. SetState restores inCombat only as a flag; the areas
 * call UpdateTriggered after loading, which registers the rat with the combat manager.
 */
using Engine;
using QuenbyCore.State;

/// <summary>Saves the rat. Times are saved in seconds relative to the current time.</summary>
public sealed partial class Rat
{
    public override void SetState(IReader reader)
    {
        animator.DoReset();
        animator.SetState(reader, SaveValueType.Byte);
        // The field is set directly, so the health bar isn't updated here but below, once the
        // health is known.
        state = (RatState)reader.ReadByte();
        // A state that began 0.8 s before saving is stored as -0.8. Loaded at 100 s, it gets the
        // start time 99.2 s.
        stateStartTime = Time.NowPrecise + reader.ReadSingle();
        health = reader.ReadInt32();
        var flags = reader.ReadByte();
        inCombat = BooleanPacker.Get(flags, 0);
        isCovering = BooleanPacker.Get(flags, 2);
        // With infinity, a timer never elapses. Only the timer that belongs to the loaded state
        // gets a value below.
        surfaceTime = timeOfDefeat = double.PositiveInfinity;
        rotationForce = 0f;
        if (state == RatState.Idle) surfaceTime = Time.NowPrecise + reader.ReadSingle();
        else if (state is RatState.Targeting or RatState.Windup) rotationForce = reader.ReadSingle();
        else if (state == RatState.Pacified) timeOfDefeat = Time.NowPrecise + reader.ReadSingle();
        // A rat that was about to surface gets a new time to do so. Otherwise it would stay underground for ever.
        else if (state == RatState.Surfacing) DrawSurfaceTime();

        if (state != RatState.Idle) Transform.Position = reader.ReadVector3();
        lastStruckDirection = IsAlive ? default : reader.ReadVector3();
        if (!inCombat) lastEncounterHealth = reader.ReadInt32();
        (coverBegin, coverT, coverOrigin, coverDestination) = (double.PositiveInfinity, 0f, default, default);
        // C# evaluates the elements of a tuple from left to right, so the four reads follow the
        // order of the writes in GetState.
        if (isCovering)
            (coverBegin, coverT, coverOrigin, coverDestination) =
                (Time.NowPrecise + reader.ReadSingle(), reader.ReadSingle(), reader.ReadVector3(), reader.ReadVector3());
        sneezes = reader.ReadInt32();
        deathOrbSpawner.OrNull()?.SetState(reader);

        // Must come after the position has been read, because MakeGas puts the new gas there.
        FreeGas();
        if (BooleanPacker.Get(flags, 1)) MakeGas();
        StopDigging();
        if (BooleanPacker.Get(flags, 3)) BeginDiggingEnterHandler();
        if (groundEffectInstance.Exists()) PoolManager.Free(groundEffectInstance);
        groundEffectInstance = null;
        if (BooleanPacker.Get(flags, 4))
        {
            OpenGround();
            groundEffectInstance?.SetState(reader);
        }

        // The rotation is the last value. An idle rat writes none, so its model keeps the current
        // rotation.
        if (reader.HasMore()) modelTransform.Rotation = reader.ReadQuaternion();

        healthBar.OrNull()?.SetHealth((float)health / maxHealth, true);
        UpdateHealthBar();
        if (cachedRenderer.Exists()) cachedRenderer.Enabled = IsAlive || indestructible;
        // A rat that is knocked out has no health, so its collider stays off although Pacified is
        // within the range.
        cachedSphereCollider.Enabled = state is >= RatState.Surfaced and <= RatState.Pacified && IsAlive;
    }

    public override void GetState(IWriter writer)
    {
        animator.GetState(writer);
        writer.WriteByte((int)state);
        writer.Write((float)(stateStartTime - Time.NowPrecise));
        writer.Write(health);
        var flags = BooleanPacker.Set(0, 0, inCombat);
        flags = BooleanPacker.Set(flags, 1, respawnGasObject.Exists());
        flags = BooleanPacker.Set(flags, 2, isCovering);
        flags = BooleanPacker.Set(flags, 3, digDownParticles.Exists());
        flags = BooleanPacker.Set(flags, 4, groundEffectInstance.Exists());
        writer.Write(flags);
        if (state == RatState.Idle) writer.Write((float)(surfaceTime - Time.NowPrecise));
        else if (state is RatState.Targeting or RatState.Windup) writer.Write(rotationForce);
        else if (state == RatState.Pacified) writer.Write((float)(timeOfDefeat - Time.NowPrecise));

        if (state != RatState.Idle) writer.Write(Position);
        // Only a dead rat needs the direction, for the burst in DeadEnterHandler.
        if (!IsAlive) writer.Write(lastStruckDirection);
        if (!inCombat) writer.Write(lastEncounterHealth);
        if (isCovering)
        {
            writer.Write((float)(coverBegin - Time.NowPrecise));
            writer.Write(coverT);
            writer.Write(coverOrigin);
            writer.Write(coverDestination);
        }

        writer.Write(sneezes);
        deathOrbSpawner.OrNull()?.GetState(writer);
        if (groundEffectInstance.Exists()) groundEffectInstance.GetState(writer);
        if (state != RatState.Idle) writer.Write(modelTransform.Rotation);
    }
}
