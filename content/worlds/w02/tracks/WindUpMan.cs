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

    /// <summary>Name of the animation in which the wind-up man stands up, lifts his hat and sits down again.</summary>
    internal const string StandUp = "StandUp";

    private readonly TrainManStateController mind;
    private readonly ControlledAnimator animator;
    private readonly Order ask;
    private readonly Dictionary<string, HatBridge> bridges = [];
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
        movement.controlledTransform = Object.Add<ControlledTransform>();
        movement.movementSpeed = 3f;
        movement.movementSpeedAcceleration = 4f;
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

    /// <summary>The order for bells: like <see cref="Go"/>, but the wind-up man waits until the hero has stepped off his hat.</summary>
    public Order Come => WhenHatIsFree("Called", Go);

    public Order Rest => Do(TrainManStateController.TrainManAction.Idle);

    /// <summary>The order that makes the wind-up man walk on, bent forwards, and push against an obstacle.</summary>
    public Order Push => Do(TrainManStateController.TrainManAction.Brace);

    public Order Lift => Do(TrainManStateController.TrainManAction.PickUp);
    public Order PutDown => Do(TrainManStateController.TrainManAction.PutDown);

    /// <summary>The order that makes the wind-up man stand up, lift his hat and sit down again.</summary>
    public Order Wake => WhenHatIsFree("Woken", Play(StandUp));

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
    /// <returns>The signal that the bell has called him, which isn't sent if he shrugs or is held.</returns>
    public Signal ComesAt(Signal call, string name, Variable held)
    {
        var (ask, comes) = Conditions.Ask(name + " calls", Transform, held.Is(0), Variable.IsTrainManStuck.Is(0));
        call.Then(ask, Relay(name + " in vain", Shrug, held.Is(0), Variable.IsTrainManStuck.Is(1)));
        return comes.Then(Come);
    }

    /// <summary>
    /// Adds a position at the end of a track where the wind-up man sits down. While he sits there, his hat is a bridge between two banks;
    /// while he is away, barriers close the gap.
    /// </summary>
    /// <param name="middle">Centre of the bridge, at the height of the banks.</param>
    /// <param name="length">Length of the bridge that the man's hat forms, from one bank to the other, in metres.</param>
    /// <param name="end">The end of the track at which the wind-up man sits down.</param>
    /// <param name="comes">The direction in which the wind-up man arrives.</param>
    /// <param name="degrees">The direction in which the hero crosses the bridge, in degrees.</param>
    /// <returns>The signal that the wind-up man has arrived.</returns>
    public Signal SitsAt(Scenery scenery, string name, Vector3 middle, float length, Transform end, MovementDirection comes,
        float degrees = 0f)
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
        seat.controlledTransform = Object.Get<ControlledTransform>();
        seat.height = 0f;
        seat.duration = 0f;
        seats[name] = [Rest, Order.To(seat)];

        var bridge = Part<HatBridge>(floor.Transform, name + " barriers");
        bridge.Transform.LocalRotation = turn;
        bridge.man = Transform;
        bridge.hat = Hat;
        bridge.animator = animator.animator!;
        bridge.seat = seat.Transform;
        bridge.barriers = [Bank("near bank", -0.92f), Bank("far bank", 0.92f)];
        bridges[name] = bridge;
        return arrived;

        BoxCollider Bank(string bank, float side)
        {
            var rail = new SceneObject($"{name} {bank}") { Transform = { Position = middle + half * side, Rotation = turn } };
            return Barriers.Shut(rail, new Vector3(0f, 0.6f, 0f), new Vector3(3f, 1.2f, 0.16f));
        }
    }

    /// <summary>
    /// Returns the orders that place the wind-up man at a position added by <see cref="SitsAt"/> when the level is loaded.
    /// </summary>
    public Order[] IsAt(string name) => seats[name];

    /// <summary>
    /// Makes the wind-up man sit at a position each time the level is loaded, from the given story position on, unless he carries the hero.
    /// </summary>
    /// <param name="lap">Keeps the hero on the hat while the wind-up man carries him.</param>
    /// <returns>The signal that the ride has been interrupted and must begin again.</returns>
    public Signal StaysAt(string name, byte since, TransformCopyPingable lap)
    {
        var seated = Object.Add<SeatedOnLoad>();
        seated.man = mind;
        seated.body = Object.Get<ControlledTransform>()!;
        seated.crossing = bridges[name];
        seated.since = since;
        seated.lap = lap;
        return new Signal(seated.isInterrupted);
    }

    /// <summary>
    /// Returns the order for a bell that calls the wind-up man to the end of a track. Once he is there, he stays, however often the bell is
    /// struck.
    /// </summary>
    public Order ComesTo(TrainTrackPath track) => WhenHatIsFree($"Called along {track.Name}", Go, track.EndTransform);

    /// <summary>
    /// Returns the orders that place the wind-up man at a position and make him walk along a track to its end. He ignores all switches on
    /// the way.
    /// </summary>
    public Order[] ComesAlong(string name, Vector3 from, TrainTrackPath track)
    {
        var begins = Part<TransformJumpPingable>(null, $"{name}: begins", from);
        begins.Transform.Rotation = Quaternion.LookRotation((track.EndTransform!.Position - from) with { y = 0f });
        begins.controlledTransform = Object.Get<ControlledTransform>();
        begins.height = 0f;
        begins.duration = 0f;
        begins.rotateToTarget = true;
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

    /// <summary>Makes an order that lets the wind-up man get up wait until the hero has stepped off his hat.</summary>
    private Order WhenHatIsFree(string name, Order order, Transform? goal = null)
    {
        if (Transform.Find(name)?.Get<FreeHatRelay>() is { } known) return Order.To(known);
        var relay = Part<FreeHatRelay>(Transform, name);
        relay.goal = goal;
        new Signal(relay.targets).Then(order);
        return Order.To(relay);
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
