using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>What goes to and fro between two places: a gate, a lid, a bridge, a lift. It remembers by itself where it is.</summary>
public sealed class Moving : Machine
{
    private readonly TransformPingable mover;

    /// <param name="thing">What moves, as it stands at the beginning.</param>
    /// <param name="way">Where it goes, as seen from where it stands.</param>
    /// <param name="turn">How it turns meanwhile.</param>
    /// <param name="there">Seconds for the way.</param>
    /// <param name="back">Seconds for the way back; the same when left out.</param>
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

    /// <summary>Puts it at once where it was at the beginning (0), or where it goes (1).</summary>
    public Order Jump(float share) => Order.Amount(mover, share);

    /// <summary>It has arrived there.</summary>
    public Signal Opened => new(mover.onTargetReachedForward);

    /// <summary>It is back where it stood at the beginning.</summary>
    public Signal Closed => new(mover.onTargetReachedBack);

    /// <summary>What stood in the way goes once it has arrived there, and is back as soon as it leaves.</summary>
    public Moving Unbars(params ReadOnlySpan<SceneObject> barriers)
    {
        foreach (var barrier in barriers)
        {
            var rail = barrier.Add<ColliderPingable>();
            rail.active = true;
            Opened.Then(Order.Switch(rail, false));
            Closed.Then(Order.Switch(rail, true));
        }

        return this;
    }

    /// <summary>What one hears when it sets out for one end or the other, as long as it moves, and when it has arrived.</summary>
    public Moving Heard(string? opens = null, string? closes = null, string? runs = null, string? rests = null)
    {
        var creaks = Object.Add<Creaking>();
        creaks.mover = mover;
        (creaks.opens, creaks.closes, creaks.runs, creaks.rests) = (Noise(opens), Noise(closes), Noise(runs), Noise(rests));
        return this;

        ControlledAudioSource? Noise(string? sound) => sound is null ? null : Object.Noise(sound);
    }

    /// <summary>How it gathers and loses speed.</summary>
    public Moving Ease(Interpolation there, Interpolation? back = null)
    {
        mover.interpolationForward = new ExtendedCurve(there);
        mover.interpolationBack = new ExtendedCurve(back ?? there);
        return this;
    }
}
