using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Somebody who lives in a room: he stands about, goes where he is sent, and says a few words.</summary>
public sealed class Person : Machine
{
    private readonly ControlledAnimator animator;
    private readonly NpcAnimationWalk walker;
    private readonly AnimatorBoolPingable legs;
    private readonly AnimatorStatePingable gesture;

    /// <param name="worn">How he looks. All who wear the same share it.</param>
    /// <param name="name">His name.</param>
    /// <param name="at">Where he stands.</param>
    /// <param name="degrees">Where he looks; 180 is the viewer.</param>
    internal Person(Clothes worn, string name, Vector3 at, float degrees = 180f) : base(new SceneObject(name))
    {
        Transform.SetPlacement(at, Quaternion.Euler(0f, degrees, 0f));
        Figure = Friends.Person(worn);
        var body = Figure.Object.Transform;
        body.SetParent(Transform, keepWorldPlacement: false);
        body.LocalPosition = Vector3.Up * worn.Stilts;
        Object.Layer = Figure.Object.Layer = Figure.Skin.Object.Layer = GameLayers.Agent;
        Object.Add<BlobShadowCreator>().blobShadowTemplate = FoeEffects.Shadow!;
        // Not all who stand in a row breathe at once.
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

    /// <summary>His body, with points such as "RightHand" to hang things on.</summary>
    public Figure Figure { get; }

    /// <summary>A way from place to place, for whoever sends him.</summary>
    /// <param name="name">The way's name.</param>
    /// <param name="places">Where he passes; fewer than ten.</param>
    public (Order[] Go, Signal Arrives) Way(string name, params ReadOnlySpan<Vector3> places)
    {
        var route = Part<NpcRoutePingable>(null, $"{Object.Name} {name}");
        route.walker = walker;
        for (var i = 0; i < places.Length; i++) route.Object.Below($"{i}", places[i]);
        return ([Order.To(route), Order.Switch(legs, true)], new Signal(route.onPathReached).Then(Order.Switch(legs, false)));
    }

    /// <summary>A smooth way for an evening walk: to its end, a rest, and back again, over and over.</summary>
    /// <returns>What sets him going.</returns>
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

    /// <summary>His legs go, while something else carries him along.</summary>
    public Order Steps(bool on) => Order.Switch(legs, on);

    /// <summary>He says it with a gesture.</summary>
    public Order[] Says(string line, float after = 0f) => [Object.Says(line).After(after), Order.To(gesture).After(after)];

    /// <summary>He turns on the spot until he faces something, each time he is told to.</summary>
    public NpcTurnPingable Faces(string name, Transform target)
    {
        var turn = Part<NpcTurnPingable>(Transform, name);
        (turn.controlledTransform, turn.animator, turn.faceTarget) =
            (Object.Get<ControlledTransform>() ?? Object.Add<ControlledTransform>(), animator, target);
        turn.animatorInfluence = ControlledTransform.AnimatorTransformType.Rotation;
        return turn;
    }

    /// <summary>
    /// Gives him something into his right hand: it stands up from there as his bearing has it, held so far from its lower end.
    /// </summary>
    public void Holds(SceneObject thing, float grip = 0f)
    {
        thing.Transform.SetParent(Figure.Point("RightHand"), keepWorldPlacement: false);
        (thing.Transform.LocalPosition, thing.Transform.LocalRotation) = (new Vector3(0f, -0.05f, 0.01f - grip),
            Quaternion.Euler(90f, 0f, 0f));
    }
}
