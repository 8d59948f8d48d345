using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>
/// The wind-up man, a friend as tall as a house. He goes where the rails go, and where he sits down his hat is level with the ground: one
/// can walk over it.
/// </summary>
public sealed class WindUpMan : Machine
{
    /// <summary>From his feet to the top of his hat, when he sits.</summary>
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

    /// <summary>On this one can stand, sit and be carried.</summary>
    public Transform Hat { get; }

    public Signal SetsOut => new(mind.onMove);
    public Signal SitsDown => new(mind.onStopMove);

    public Order Go => Do(TrainManStateController.TrainManAction.MoveForward);
    public Order Rest => Do(TrainManStateController.TrainManAction.Idle);

    /// <summary>He walks on, bent forward, and pushes against whatever is there.</summary>
    public Order Push => Do(TrainManStateController.TrainManAction.Brace);

    public Order Lift => Do(TrainManStateController.TrainManAction.PickUp);
    public Order PutDown => Do(TrainManStateController.TrainManAction.PutDown);

    /// <summary>He gets up, greets, and sits down again.</summary>
    public Order Wake => Play("StandUp");

    /// <summary>He can't: nothing lies ahead.</summary>
    public Order[] Shrug => [Play("Shrug"), ask.After(0.3f)];

    /// <summary>He gets up once more, looks at all that matters, and sits down for good.</summary>
    public Order SayGoodbye => Play("Farewell");

    /// <summary>He looks at somebody on his right, and shows him the keyhole in his hat.</summary>
    public Order[] ShowKeyhole => [Play("Point"), ask.After(0.6f)];

    /// <summary>He says two words, which take him two seconds.</summary>
    public Order Speak { get; }

    /// <summary>He turns over in his sleep, and his hat with him.</summary>
    public Order Stir => Play("Stir");

    /// <summary>Calls him: he comes if he is free and his way goes on.</summary>
    /// <param name="call">A bell.</param>
    /// <param name="name">The caller's name.</param>
    /// <param name="held">A number of the story that holds him while it is not 0.</param>
    public void ComesAt(Signal call, string name, Variable held)
    {
        call.Then(Relay(name + " calls", [Go], held.Is(0), Variable.IsTrainManStuck.Is(0)));
        call.Then(Relay(name + " in vain", Shrug, held.Is(0), Variable.IsTrainManStuck.Is(1)));
    }

    /// <summary>
    /// A place where he sits down when he comes to that end of a track. His hat is a bridge then, between two banks ahead of and behind the
    /// place; while he is away, nobody steps into nothing.
    /// </summary>
    /// <param name="scenery">The level.</param>
    /// <param name="name">The place's name.</param>
    /// <param name="middle">The middle of the bridge, at the height of its banks.</param>
    /// <param name="length">From bank to bank.</param>
    /// <param name="end">The end of the track.</param>
    /// <param name="comes">How he comes there.</param>
    /// <param name="isHere">He sits there at the beginning.</param>
    /// <param name="degrees">The direction in which one walks over him.</param>
    /// <returns>What happens when he has come.</returns>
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

    /// <summary>He sits at one of these places already when somebody comes in.</summary>
    public Order[] IsAt(string name) => seats[name];

    /// <summary>
    /// He comes along a track from somewhere, to its end, whichever way the points lie.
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
