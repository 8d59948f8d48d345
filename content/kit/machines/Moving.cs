using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>A machine that moves between two positions, such as a gate, a lid, a bridge or a lift. Its position is saved.</summary>
public sealed class Moving : Machine
{
    private readonly TransformPingable mover;

    /// <param name="thing">The object to move, at its initial position.</param>
    /// <param name="way">Vector from the initial position to the second position.</param>
    /// <param name="turn">Rotation during the movement, in degrees.</param>
    /// <param name="there">Duration of the movement to the second position, in seconds.</param>
    /// <param name="back">Duration of the return in seconds; null uses the same duration.</param>
    public Moving(SceneObject thing, Vector3 way, Vector3 turn = default, float there = 1f, float? back = null) : base(thing)
    {
        var end = new SceneObject(thing.Name + " end").Transform;
        end.SetParent(thing.Transform.Parent, keepWorldPlacement: false);
        (end.LocalPosition, end.LocalRotation) = (thing.Transform.LocalPosition + way,
            thing.Transform.LocalRotation * Quaternion.Euler(turn));
        mover = thing.Add<TransformPingable>();
        mover.targetTransform = end;
        mover.tramsfprValues = TransformPingable.TransformValues.Position | TransformPingable.TransformValues.Rotation;
        (mover.durationForward, mover.durationBack) = (there, back ?? there);
        Ease(Interpolation.QuadraticEaseInOut);
    }

    public Order Open => Order.Play(mover, PlayDirection.Forward);
    public Order Close => Order.Play(mover, PlayDirection.Reverse);
    public Order Stop => Order.Play(mover, PlayDirection.Stop);

    /// <summary>Creates an order that moves the object immediately to its initial position (0) or the second one (1).</summary>
    public Order Jump(float share) => Order.Amount(mover, share);

    /// <summary>Raised when the object has reached the second position.</summary>
    public Signal Opened => new(mover.onTargetReachedForward);

    /// <summary>Raised when the object has returned to its initial position.</summary>
    public Signal Closed => new(mover.onTargetReachedBack);

    /// <summary>Disables barriers while the object rests at the second position.</summary>
    public Moving Unbars(params ReadOnlySpan<SceneObject> barriers)
    {
        foreach (var thing in barriers)
        {
            var barrier = thing.Add<MachineBarrier>();
            barrier.machine = mover;
            barrier.rail = thing.Get<Collider>()!;
        }

        return this;
    }

    /// <summary>
    /// Moves the hero to a position when a save is loaded in which he stands between two corners of an area that he can't leave while the
    /// object isn't at its second position.
    /// </summary>
    public Moving Frees(Vector3 low, Vector3 high, Vector3 to)
    {
        var refuge = Part<Refuge>(null, Object.Name + " refuge", to);
        refuge.machine = mover;
        refuge.area = new Bounds(Vector3.Lerp(low, high, 0.5f), high - low);
        return this;
    }

    /// <summary>Sets the sounds of the object: when it starts to open or to close, while it moves, and when it stops.</summary>
    public Moving Heard(string? opens = null, string? closes = null, string? runs = null, string? rests = null)
    {
        var creaks = Object.Add<Creaking>();
        creaks.mover = mover;
        creaks.opens = Noise(opens);
        creaks.closes = Noise(closes);
        creaks.runs = Noise(runs);
        creaks.rests = Noise(rests);
        return this;

        ControlledAudioSource? Noise(string? sound) => sound is null ? null : Object.Noise(sound);
    }

    /// <summary>Sets how the object accelerates and slows down.</summary>
    public Moving Ease(Interpolation there, Interpolation? back = null)
    {
        mover.interpolationForward = new ExtendedCurve(there);
        mover.interpolationBack = new ExtendedCurve(back ?? there);
        return this;
    }
}
