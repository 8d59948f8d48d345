using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Tests.Signals;

/// <summary>
/// A machine in which two levers open a door through an AND gate. The open door calls a lift with three stops. The lift's arrivals and a
/// zone on the floor rotate a bridge, and a wheel spins while the gate is on.
/// </summary>
internal sealed class MachineRoom : IMachineRoom
{
    private readonly Lever left = SceneObject.Find("Left")!.Get<Lever>()!;
    private readonly Lever right = SceneObject.Find("Right")!.Get<Lever>()!;
    private readonly Transform hero = SceneObject.Find("Hero")!.Transform;
    private readonly Transform door = SceneObject.Find("Door")!.Transform;
    private readonly Transform lift = SceneObject.Find("Lift")!.Transform;
    private readonly Transform bridge = SceneObject.Find("Bridge")!.Transform;
    private readonly Transform wheel = SceneObject.Find("Wheel")!.Transform;
    private readonly Lamp lamp = SceneObject.Find("Lamp")!.Get<Lamp>()!;

    public static void Build()
    {
        var level = new Level();
        Level.Hero(Start);
        var left = level.Place<Lever>("Left");
        var right = level.Place<Lever>("Right");

        var gate = level.Place<ActivatableRelay>("Gate");
        gate.logic = Logic.AND;
        left.targets.Add(gate);
        right.targets.Add(gate);
        var closer = level.Place<ActivatableRelay>("Closer");
        gate.targets.Add(new BehaviourTrigger(closer, activate: false, animationDelay: 0.25f));

        var moving = level.Place<TransformPingable>("Door", new Vector3(0f, 0f, 5f));
        moving.targetTransform = Mark(0f, 3f, 5f);
        moving.durationForward = 1.2f;
        moving.durationBack = 0.7f;
        gate.targets.Add(Level.Ping(Play(moving, PlayDirection.Forward), 0.5f));
        closer.targets.Add(Level.Ping(Play(moving, PlayDirection.Reverse)));

        var call = level.Place<PingableRelay>("Call");
        moving.onTargetReachedForward.Add(Level.Ping(call, 0.3f));

        var stops = new SceneObject("Stops").Transform;
        foreach (var height in (float[])[0f, 2f, 5f]) Mark(8f, height, 0f).SetParent(stops);
        var cabin = level.Place<StepMoverPingable>("Lift", new Vector3(8f, 0f, 0f));
        cabin.stateParent = stops;
        cabin.movementSpeed = 2.5f;
        call.targets.Add(Level.Ping(cabin));

        var turning = level.Place<ControlledTransform>("Bridge", new Vector3(-8f, 0f, 0f));
        turning.rigidbody = turning.Object.Add<RigidBody>();
        turning.allowRigidbodyInterpolation = true;
        var rotator = level.AddTo<StepRotatorPingable>(turning);
        rotator.target = turning;
        rotator.speed = 70f;
        rotator.smoothTime = 0.2f;
        var lamp = level.Place<Lamp>("Lamp");
        rotator.steps = [.. Steps()];
        rotator.steps[1].triggers.Add(lamp);
        cabin.stopTargets.Add(Level.Ping(rotator, 0.1f));

        var spinning = level.Place<StepRotatorActivatable>("Wheel", new Vector3(0f, 0f, -8f));
        spinning.steps = [new Step { angle = 0f }, new Step { angle = 120f }, new Step { angle = 240f }];
        spinning.direction = RotationDirection.CounterClockwise;
        gate.targets.Add(new BehaviourTrigger(spinning, activate: true, animationDelay: 0.6f));

        var plate = level.Place<PlayerTriggerPingable>("Plate");
        var zone = new SceneObject("Zone");
        zone.Transform.SetParent(plate.Transform, keepWorldPlacement: false);
        zone.Add<BoxCollider>().IsTrigger = true;
        zone.Add<TriggerEnter>();
        zone.Add<TriggerExit>();
        plate.activations.Add(Level.Ping(rotator));
        plate.activations.Add(Level.Ping(cabin, 0.4f));
    }

    public int Lateness => 0;

    private static Vector3 Start => new(0f, 0f, -4f);

    /// <summary>Carries out the actions for the given frame: the hero walks over the zone and back, and pulls the levers.</summary>
    public void Act(int frame)
    {
        Stand(frame);
        if (frame is 30 or 330 or 480) left.Pull();
        if (frame is 75 or 400 or 430) right.Pull();
    }

    public void Stand(int frame) => hero.Position = Start + new Vector3(0f, 0f, 5f * System.MathF.Abs(System.MathF.Sin(frame * 0.011f)));

    /// <summary>Returns the positions and directions of all moving parts.</summary>
    public IEnumerable<float> Look()
    {
        yield return door.Position.y;
        yield return lift.Position.y;
        yield return bridge.Forward.x;
        yield return bridge.Forward.z;
        yield return wheel.Forward.x;
        yield return wheel.Forward.z;
        yield return lamp.AppearEnabled ? 1f : 0f;
    }

    private static IEnumerable<StepRotatorPingable.Step> Steps()
    {
        for (var angle = 0f; angle < 360f; angle += 90f) yield return new StepRotatorPingable.Step { angle = angle };
    }

    private static Transform Mark(float x, float y, float z) =>
        new SceneObject("Mark") { Transform = { Position = new Vector3(x, y, z) } }.Transform;

    private static PingParameter Play(PingableStateBehaviour target, PlayDirection direction) =>
        new() { pingableTarget = target, parameterType = PingParameterType.PlayDirection, playDirectionParameter = direction };
}
