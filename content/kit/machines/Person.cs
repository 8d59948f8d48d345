using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>A person in a room who stands around, walks along routes and speaks short lines.</summary>
public sealed class Person : Machine
{
    private readonly ControlledAnimator animator;
    private readonly NpcAnimationWalk walker;
    private readonly AnimatorBoolPingable legs;
    private readonly AnimatorStatePingable gesture;

    /// <param name="worn">Persons with the same clothes share their mesh and material.</param>
    /// <param name="degrees">Direction in degrees in which the person looks; 180 is towards the camera.</param>
    internal Person(Clothes worn, string name, Vector3 at, float degrees = 180f) : base(new SceneObject(name))
    {
        Transform.SetPlacement(at, Quaternion.Euler(0f, degrees, 0f));
        Figure = Friends.Person(worn);
        var body = Figure.Object.Transform;
        body.SetParent(Transform, keepWorldPlacement: false);
        body.LocalPosition = Vector3.Up * worn.Stilts;
        Object.Layer = Figure.Object.Layer = Figure.Skin.Object.Layer = GameLayers.Agent;
        Object.Add<BlobShadowCreator>().blobShadowTemplate = FoeEffects.Shadow!;
        // The animation starts at a random time, so that persons next to each other don't breathe in sync.
        Figure.Object.Add<RandomizeAnimationStart>();
        Figure.Enliven(Object);

        animator = Object.Add<ControlledAnimator>();
        animator.animator = Figure.Animator;
        walker = Object.Add<NpcAnimationWalk>();
        walker.rootTransform = Transform;
        legs = Part<AnimatorBoolPingable>(Transform, name + " legs");
        (legs.controlledAnimator, legs.parameter) = (animator, FolkMoves.Walk);
        gesture = Part<AnimatorStatePingable>(Transform, name + " gesture");
        (gesture.controlledAnimator, gesture.state) = (animator, FolkMoves.Speak);
    }

    /// <summary>The person's figure, with points such as "RightHand" to which objects can be attached.</summary>
    public Figure Figure { get; }

    /// <summary>Creates a route, the orders that make the person walk along it, and the signal that is raised on arrival.</summary>
    /// <param name="places">Points of the route, at most nine.</param>
    public (Order[] Go, Signal Arrives) Way(string name, params ReadOnlySpan<Vector3> places)
    {
        var route = Part<NpcRoutePingable>(null, $"{Object.Name} {name}");
        route.walker = walker;
        for (var i = 0; i < places.Length; i++) route.Object.Below($"{i}", places[i]);
        return ([Order.To(route), Order.Switch(legs, true)], new Signal(route.onPathReached).Then(Order.Switch(legs, false)));
    }

    /// <summary>Makes the person walk back and forth along a line, with a rest of the given number of seconds at each end.</summary>
    /// <returns>The order that starts the walk.</returns>
    public Order Strolls(BezierLine line, float rest)
    {
        var route = Part<NpcBezierRoutePingable>(Transform, $"{Object.Name} strolls");
        (route.bezierLine, route.npcWalk) = (line, walker);
        var turns = Part<CycleRelayPingable>(Transform, $"{Object.Name} turns back");
        turns.targets = [new BehaviourTriggerCollection("There"), new BehaviourTriggerCollection("Back")];
        new Signal(turns.targets[0]).Then(Order.Play(route, PlayDirection.Forward), Order.Switch(legs, true));
        new Signal(turns.targets[1]).Then(Order.Play(route, PlayDirection.Reverse), Order.Switch(legs, true));
        new Signal(route.onTargetReached).Then(Order.Switch(legs, false), Order.To(turns).After(rest));
        return Order.To(turns);
    }

    /// <summary>
    /// Creates an order that starts or stops the person's walk animation. Needed when another component moves the person.
    /// </summary>
    public Order Steps(bool on) => Order.Switch(legs, on);

    /// <summary>Creates orders that make the person speak a line with a gesture.</summary>
    public Order[] Says(string line, float after = 0f) => [Object.Says(line).After(after), Order.To(gesture).After(after)];

    /// <summary>Creates a component that turns the person on the spot towards a target when pinged.</summary>
    public NpcTurnPingable Faces(string name, Transform target)
    {
        var turn = Part<NpcTurnPingable>(Transform, name);
        turn.controlledTransform = Object.Get<ControlledTransform>() ?? Object.Add<ControlledTransform>();
        turn.animator = animator;
        turn.faceTarget = target;
        turn.animatorInfluence = ControlledTransform.AnimatorTransformType.Rotation;
        return turn;
    }

    /// <summary>
    /// Puts an object upright into the person's right hand, which holds it at the given distance in metres from its lower end.
    /// </summary>
    public void Holds(SceneObject thing, float grip = 0f)
    {
        thing.Transform.SetParent(Figure.Point("RightHand"), keepWorldPlacement: false);
        (thing.Transform.LocalPosition, thing.Transform.LocalRotation) = (new Vector3(0f, -0.05f, 0.01f - grip),
            Quaternion.Euler(90f, 0f, 0f));
    }
}
