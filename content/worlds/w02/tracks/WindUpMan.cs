using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>
/// The wind-up man, a friend of the hero who is as tall as a house. He walks along rails. Where he sits down, his hat is level with the
/// ground and serves as a bridge.
/// </summary>
public sealed class WindUpMan : Machine
{
    /// <summary>Height of the sitting wind-up man, from his feet to the top of his hat, in metres.</summary>
    public const float Folded = 1f;

    private const float SittingDown = 1.8f;

    private readonly TrainManStateController mind;
    private readonly ControlledAnimator animator;
    private readonly Order ask;
    private readonly Dictionary<string, Order[]> seats = [];

    internal WindUpMan(Vector3 at, float degrees) : this(Friends.TrainMan(), at, degrees)
    {
    }

    private WindUpMan(Figure figure, Vector3 at, float degrees) : base(figure.Object)
    {
        Hat = figure.Point("Hat");
        Transform.SetPlacement(at, Quaternion.Euler(0f, degrees, 0f));
        animator = Object.Add<ControlledAnimator>();
        animator.animator = Object.Get<Animator>();
        var movement = Object.Add<TrainManMovement>();
        (movement.controlledTransform, movement.movementSpeed, movement.movementSpeedAcceleration) =
            (Object.Add<ControlledTransform>(), 3f, 4f);
        mind = Object.Add<TrainManStateController>();
        (mind.controlledAnimator, mind.state) = (animator, TrainManState.Idle);
        Object.Add<HeavySteps>().steps = Object.Speaker("Steps", Sounds.Of("ManStep"));
        (Speak, ask) = (Object.Mutters(Sounds.ManTalk), Object.Mutters(Sounds.ManAsk));
    }

    /// <summary>The wind-up man's hat, on which the hero can walk and be carried.</summary>
    public Transform Hat { get; }

    public Signal SetsOut => new(mind.onMove);
    public Signal SitsDown => new(mind.onStopMove);

    public Order Go => Do(TrainManStateController.TrainManAction.MoveForward);
    public Order Rest => Do(TrainManStateController.TrainManAction.Idle);

    /// <summary>The order that makes the wind-up man walk on, bent forwards, and push against an obstacle.</summary>
    public Order Push => Do(TrainManStateController.TrainManAction.Brace);

    public Order Lift => Do(TrainManStateController.TrainManAction.PickUp);
    public Order PutDown => Do(TrainManStateController.TrainManAction.PutDown);

    /// <summary>The order that makes the wind-up man stand up, lift his hat and sit down again.</summary>
    public Order Wake => Play("StandUp");

    /// <summary>The orders that make the wind-up man shrug, to show that his track leads nowhere.</summary>
    public Order[] Shrug => [Play("Shrug"), ask.After(0.3f)];

    /// <summary>The order that makes the wind-up man stand up one last time, look around and sit down for good.</summary>
    public Order SayGoodbye => Play("Farewell");

    /// <summary>The orders that make the wind-up man look to his right and point to the keyhole in his hat.</summary>
    public Order[] ShowKeyhole => [Play("Point"), ask.After(0.6f)];

    /// <summary>The order that makes the wind-up man say two words, which takes two seconds.</summary>
    public Order Speak { get; }

    /// <summary>The order that makes the wind-up man move in his sleep.</summary>
    public Order Stir => Play("Stir");

    /// <summary>Makes the wind-up man come when the signal is sent. He shrugs if his track leads nowhere.</summary>
    /// <param name="call">The signal of a bell.</param>
    /// <param name="name">The name of the bell.</param>
    /// <param name="held">The story variable that keeps the wind-up man in place while it isn't 0.</param>
    public void ComesAt(Signal call, string name, Variable held)
    {
        call.Then(Relay(name + " calls", [Go], held.Is(0), Variable.IsTrainManStuck.Is(0)));
        call.Then(Relay(name + " in vain", Shrug, held.Is(0), Variable.IsTrainManStuck.Is(1)));
    }

    /// <summary>
    /// Adds a position at the end of a track where the wind-up man sits down. While he sits there, his hat is a bridge between two banks;
    /// while he is away, barriers close the gap.
    /// </summary>
    /// <param name="middle">Centre of the bridge, at the height of the banks.</param>
    /// <param name="length">Length of the bridge that the man's hat forms, from one bank to the other, in metres.</param>
    /// <param name="end">The end of the track at which the wind-up man sits down.</param>
    /// <param name="comes">The direction in which the wind-up man arrives.</param>
    /// <param name="isHere">Whether the wind-up man sits there at the beginning.</param>
    /// <param name="degrees">The direction in which the hero crosses the bridge, in degrees.</param>
    /// <returns>The signal that the wind-up man has arrived.</returns>
    public Signal SitsAt(Scenery scenery, string name, Vector3 middle, float length, Transform end, MovementDirection comes,
        bool isHere = false, float degrees = 0f)
    {
        var turn = Quaternion.Euler(0f, degrees, 0f);
        var half = turn * Vector3.Forward * (length / 2f);
        var floor = new SceneObject(name) { Transform = { Position = middle } };
        scenery.Crossing(floor, middle - half, middle + half, 2.2f);
        var relay = Part<ControlPointReachedRelay>(floor.Transform, name + " reached");
        relay.trackControlPointTrigger = [new ControlPointReachedRelay.TriggerPoint { trackControlPoint = end, movementDirection = comes }];
        var arrived = new Signal(relay.trackControlPointTrigger[0].triggers).Then(Rest);
        arrived.Then(floor.AddManaged<ControllerVibrationPingable>().Thud());
        var seat = Part<TransformJumpPingable>(floor.Transform, name + " seat", Vector3.Down * (Folded - 0.02f));
        (seat.controlledTransform, seat.height, seat.duration) = (Object.Get<ControlledTransform>(), 0f, 0f);
        var sits = new List<Order> { Order.To(seat) };
        foreach (var (bank, side) in ((string, float)[])[("near bank", -1f), ("far bank", 1f)])
        {
            var rail = new SceneObject($"{name} {bank}") { Transform = { Position = middle + half * (side * 0.92f), Rotation = turn } };
            Barriers.Shut(rail, new Vector3(0f, 0.6f, 0f), new Vector3(3f, 1.2f, 0.16f));
            var shuts = rail.Add<ColliderPingable>();
            shuts.active = !isHere;
            SetsOut.Then(Order.Switch(shuts, true));
            arrived.Then(Order.Switch(shuts, false).After(SittingDown));
            sits.Add(Order.Switch(shuts, false));
        }

        seats[name] = [.. sits];

        return arrived;
    }

    /// <summary>
    /// Returns the orders that place the wind-up man at a position added by <see cref="SitsAt"/> when the level is loaded.
    /// </summary>
    public Order[] IsAt(string name) => seats[name];

    /// <summary>
    /// Returns the orders that place the wind-up man at a position and make him walk along a track to its end. He ignores all switches on
    /// the way.
    /// </summary>
    public Order[] ComesAlong(string name, Vector3 from, TrainTrackPath track)
    {
        var begins = Part<TransformJumpPingable>(null, $"{name}: begins", from);
        begins.Transform.Rotation = Quaternion.LookRotation((track.EndTransform!.Position - from) with { y = 0f });
        (begins.controlledTransform, begins.height, begins.duration, begins.rotateToTarget) =
            (Object.Get<ControlledTransform>(), 0f, 0f, true);
        var goes = Part<TrainManTrackPingable>(null, name);
        (goes.trackReference.path, goes.trackReference.trackIndex) = (track, track.Count - 1);
        return [Order.To(begins), Go.After(0.6f), Order.To(goes).After(0.6f)];
    }

    private Order Relay(string name, Order[] orders, params VariableCondition[] conditions)
    {
        var (ask, isSo) = Conditions.Ask(name, Transform, conditions);
        isSo.Then(orders);
        return ask;
    }

    private Order Do(TrainManStateController.TrainManAction action)
    {
        var told = Transform.Find(action.ToString())?.Get<TrainManStatePingable>()
            ?? Part<TrainManStatePingable>(Transform, action.ToString());
        told.action = action;
        return Order.To(told);
    }

    private Order Play(string state)
    {
        var told = Transform.Find(state)?.Get<AnimatorStatePingable>() ?? Part<AnimatorStatePingable>(Transform, state);
        (told.controlledAnimator, told.state) = (animator, state);
        return Order.To(told);
    }
}
