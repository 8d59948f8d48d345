using Engine;
using QuenbyCore.State;

/// <summary>Saves the spider as a part of the object that has spawned it.</summary>
public sealed partial class Spider : IState
{
    /// <summary>The position that the spider's spawner saves. For a flying spider, this is the ground below it.</summary>
    public Vector3 SavedPosition => spiderJump.IsJumping ? FindLanding(Position, default) : Position;

    public void SetState(IReader reader)
    {
        var pack = reader.ReadByte();
        state = (SpiderState)reader.ReadByte();
        nextState = BooleanPacker.Get(pack, 0) ? state : (SpiderState)reader.ReadByte();
        nextStateChange = Time.Now + (BooleanPacker.Get(pack, 1) ? 0f : reader.ReadSingle());
        // Without a saved time for the next beat, the spider reacts at once. Otherwise it would stand still for ever.
        dspWaitUntil = DeprecatedAudioManager.DspTime + (BooleanPacker.Get(pack, 2) ? reader.ReadDouble() : 0.0);
        waitUntil = BooleanPacker.Get(pack, 3) ? Time.Now + reader.ReadSingle() : null;
        isVulnerable = BooleanPacker.Get(pack, 4);
        // The bite is due at the latest when the leap ends. If the saved time is later, the clock has restarted, and the spider bites at
        // once.
        nextJumpDamage = BooleanPacker.Get(pack, 5) ? reader.ReadSingle() : float.PositiveInfinity;
        if (IsAboutToBite && nextJumpDamage > Time.Now + LeapLength) nextJumpDamage = Time.Now;
        var wasShooting = BooleanPacker.Get(pack, 6);
        health = reader.ReadByte();
        if (state == SpiderState.Jumping) smallJumpIndex = reader.ReadSByte();
        if (state == SpiderState.PreKnockback) knockbackTarget = reader.ReadVector3();
        smallJumpDestination = default;
        spiderJump.Cancel();
        FreeProjectiles();

        if (state is not (SpiderState.Frozen or SpiderState.Orb)) ReadParts(reader);
        collider.SetState(reader);
        if (deathOrbSpawner.Exists())
        {
            deathOrbSpawner.SetState(reader);
            deathOrbSpawner.OnOrbsCleared += HandleOrbsCleared;
        }

        ShowState();
        GoOn(wasShooting || animatorParameter.GetBool(SpiderAnimatorParameter.WebAttack));
    }

    public void GetState(IWriter writer)
    {
        bool isSettled = nextState == state, mayChange = Time.Now > nextStateChange;
        var pack = BooleanPacker.Set(0, 0, isSettled);
        pack = BooleanPacker.Set(pack, 1, mayChange);
        pack = BooleanPacker.Set(pack, 2, dspWaitUntil is not null);
        pack = BooleanPacker.Set(pack, 3, waitUntil is not null);
        pack = BooleanPacker.Set(pack, 4, isVulnerable);
        pack = BooleanPacker.Set(pack, 5, IsAboutToBite);
        pack = BooleanPacker.Set(pack, 6, isShooting);
        writer.Write(pack);
        writer.WriteByte((int)state);
        if (!isSettled) writer.WriteByte((int)nextState);
        if (!mayChange) writer.Write(nextStateChange - Time.Now);
        if (dspWaitUntil is { } beat) writer.Write(beat - DeprecatedAudioManager.DspTime);
        if (waitUntil is { } moment) writer.Write(moment - Time.Now);
        if (IsAboutToBite) writer.Write(nextJumpDamage);
        writer.WriteByte(health);
        if (state == SpiderState.PreKnockback) writer.Write(knockbackTarget);
        if (state == SpiderState.Jumping) writer.WriteSByte(smallJumpIndex);
        if (state is not (SpiderState.Frozen or SpiderState.Orb))
        {
            controlledTransform.GetState(writer);
            healthbar.OrNull()?.GetState(writer);
            controlledAnimator.GetState(writer);
            spiderMovement.GetState(writer);
            flyToDeath.GetState(writer);
        }

        collider.GetState(writer);
        deathOrbSpawner.OrNull()?.GetState(writer);
    }

    private void ReadParts(IReader reader)
    {
        controlledTransform.SetState(reader);
        healthbar.OrNull()?.SetState(reader);
        controlledAnimator.SetState(reader, SaveValueType.Byte);
        spiderMovement.SetState(reader);
        flyToDeath.SetState(reader);
        knockbackTarget = state == SpiderState.PreKnockback ? knockbackTarget : Position;
        if (!IsLeaving) SpiderManager.Instance.ActivateSpider(this);
    }

    private void ShowState()
    {
        var isSeen = !Now.IsUnseen;
        SetOpacity(isSeen ? 1f : 0f, force: true);
        if (state == SpiderState.Orb && cachedRenderer.Exists()) cachedRenderer.Enabled = false;
        if (shadowInterpolator.Exists()) shadowInterpolator.SetT(isSeen && state != SpiderState.FlyingToDeath ? 1f : 0f);
    }

    /// <summary>
    /// Continues the spider's behaviour after loading a save. The course of a flight isn't saved, so a flying spider lands at its saved
    /// position.
    /// </summary>
    private void GoOn(bool wasSpitting)
    {
        isShooting = false;
        // A spider whose orbs are all gone would never leave this state, so it is removed.
        if (state == SpiderState.Orb && deathOrbSpawner is not { IsDestroyed: false, HasActiveOrbs: true })
            nextState = SpiderState.Despawned;
        else if (state == SpiderState.FlyingToWeak) SetStateImmediate(SpiderState.Weak);
        else if (state == SpiderState.AttackJumping) SetStateImmediate(SpiderState.Flanking);
        // A spider that was firing a volley when the game was saved prepares the attack again, and fires a whole volley.
        else if (wasSpitting && state is not SpiderState.Weak and not SpiderState.FlyingToDeath) SetStateImmediate(SpiderState.PreSpit);
    }
}
