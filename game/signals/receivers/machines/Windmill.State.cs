/*
 * Saves and restores the windmill, with flags that tell which optional values follow. Both methods
 * must therefore handle the same values in the same order. The head's fields are set directly
 * instead of through SetStep, which would play sounds and notify the receivers.
 */
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

public sealed partial class Windmill
{
    public override void SetState(IReader reader)
    {
        var (isOn, hasBeenDisabled, isTurning, isFree, hasPlainSpeed, isAtFullSpeed, isSpeedingUp, waitsToBlow) = reader.ReadFlags();
        var (waitsToTurn, isGoingBack, hasToGoOn) = reader.ReadFlags();
        SetState(isOn);
        wasDisabled = hasBeenDisabled;
        isRotationActivated = isFree;
        currentWingSpeed = !hasPlainSpeed ? reader.ReadSingle() : isAtFullSpeed ? wingSpeed : 0f;
        targetWingSpeed = isSpeedingUp ? wingSpeed : 0f;
        // Saved as remaining seconds, because the clock may differ after loading: 0.3 saved at
        // time 12 becomes 50.3 when loaded at 50.
        blowLoopStartTime = waitsToBlow ? Time.Now + reader.ReadSingle() : 0f;
        rotationLoopStartTime = waitsToTurn ? Time.Now + reader.ReadSingle() : 0f;
        snapDirection = isGoingBack ? RotationDirection.CounterClockwise : RotationDirection.Clockwise;
        minimumActivationRotationRemaining = hasToGoOn ? reader.ReadSingle() : 0f;
        if (!isFree) targetIndex = reader.ReadByte() % ROTATIONS.Length;
        // Restores the rule that index is negative during a rotation and equals targetIndex at
        // rest.
        index = isTurning ? -1 : targetIndex;
        rotation = isTurning ? reader.ReadSingle() : ROTATIONS[targetIndex];
        velocity = isTurning ? reader.ReadSingle() : 0f;
        ShowRotation();
    }

    public override void GetState(IWriter writer)
    {
        bool waitsToBlow = Time.Now <= blowLoopStartTime, waitsToTurn = Time.Now <= rotationLoopStartTime;
        // Standstill and full speed fit into flags; only speeds in between need a number.
        var hasPlainSpeed = currentWingSpeed == 0f || currentWingSpeed == wingSpeed;
        writer.WriteFlags(
            isEnabled, wasDisabled, index < 0, isRotationActivated, hasPlainSpeed, currentWingSpeed == wingSpeed, targetWingSpeed > 0f,
            waitsToBlow);
        writer.WriteFlags(waitsToTurn, snapDirection == RotationDirection.CounterClockwise, minimumActivationRotationRemaining > 0f);
        if (!hasPlainSpeed) writer.Write(currentWingSpeed);
        if (waitsToBlow) writer.Write(blowLoopStartTime - Time.Now);
        if (waitsToTurn) writer.Write(rotationLoopStartTime - Time.Now);
        if (minimumActivationRotationRemaining > 0f) writer.Write(minimumActivationRotationRemaining);
        if (!isRotationActivated) writer.Write((byte)targetIndex);
        // A resting head needs no angle, since its step gives it: step 2 means 180 degrees.
        if (index >= 0) return;
        writer.Write(rotation);
        writer.Write(velocity);
    }
}
