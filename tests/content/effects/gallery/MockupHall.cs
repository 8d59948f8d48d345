/*
 * Fills stands for mechanisms that mostly need something to act on them, so many stands also build
 * a small driver: a repeated switch, hit, mesh change or key press. Where animation is involved,
 * clips find their object by name, and the names given to objects must match those in the clips.
 * Gate assembles the logic gate with its inputs for the first stand. Components are added and
 * configured while the stand's root is inactive, and start to work when the hall opens.
 */
using Engine;

namespace Vimbrel.Content.Tests;

/// <summary>The part of the effect gallery with the first prototypes of gates, lifts and other mechanisms.</summary>
internal static class MockupHall
{
    public static void Furnish(Hall hall)
    {
        hall.Stand(nameof(LogicGate), static root =>
        {
            // Only input A is switched and B is discarded, so with XOR the output follows A: on
            // and off give on, off and off give off.
            var gate = Gate(root, LogicGate.GateType.XOR, out var a, out _);
            var lift = root.Box(new Vector3(0.6f, 0f, 0f), new Vector3(0.5f, 0.2f, 0.5f), Things.Gold).Add<MockupElevator>();
            (lift.travelHeight, lift.waitTime, lift.speed, gate.target) = (1f, 0.05f, 3f, lift.Object);
            root.Every(0.6f, times => a.Object.SwitchMockups(times % 2 == 0));
        });
        hall.Stand(nameof(DrawBridge), static root =>
        {
            var hinge = root.Point(new Vector3(-0.8f, 0.1f, 0f), "Hinge");
            // The plank is 1.6 long and centred 0.8 from the hinge, so its end lies on the hinge
            // and it swings like a bridge instead of spinning about its middle.
            hinge.Box(new Vector3(0.8f, 0f, 0f), new Vector3(1.6f, 0.1f, 0.8f), Things.Red);
            var player = root.Object.Add<ClipPlayer>();
            // Keeps the clip from playing on its own when the stand opens, so that movement comes
            // from the switching below.
            player.playsOnActivation = false;
            player.clips = [new ClipPlayerEntry
            {
                // The turn takes 0.4 s and the switch comes every 0.75 s, so a full swing fits
                // between two switches.
                clip = new AnimationClip("Open", 0.4f).Turn("Hinge", (0f, Quaternion.Identity), (0.4f, Quaternion.Euler(0f, 0f, 75f))),
            }];
            var bridge = root.Object.Add<DrawBridge>();
            root.Every(0.75f, times => bridge.Object.SwitchMockups(times % 2 == 0));
        });
        hall.Stand(nameof(JumpingWorms), static root =>
        {
            // The worm is given neither the tagged player nor the GlobalVars object directly. Both
            // are made before it, so they exist by the time it starts.
            root.Point(new Vector3(0f, 0f, -1f), "Player").Object.Tag = "Player";
            root.Point(default, "Globals").Object.Add<GlobalVars>();
            var worm = root.Box(default, new Vector3(0.3f, 0.3f, 0.7f), new Color(0.80f, 0.48f, 0.55f)).Add<JumpingWorms>();
            (worm.burrowDepth, worm.jumpHeight, worm.jumpSpeed) = (Vector3.Down * 0.3f, 2.4f, 1.2f);
            Transform left = root.Point(new Vector3(-0.9f, 0f, 0f)), right = root.Point(new Vector3(0.9f, 0f, 0f));
            worm.targets = [left, right, left];
        });
        hall.Stand(nameof(FallingTeethSpawner), static root =>
        {
            // The template is the rigid body, not its object, and the star hangs below it, so the
            // visible tooth moves with the body.
            var tooth = Templates.Make(static () =>
            {
                var made = new SceneObject("Tooth").Add<RigidBody>();
                made.Transform.Star(default, 0.3f, Things.Cream);
                made.IsKinematic = false;
                return made;
            });
            var spawner = root.Point(new Vector3(0f, 1.8f, 0f)).Object.Add<FallingTeethSpawner>();
            (spawner.toothTemplate, spawner.frequency, spawner.fallSpeed) = (tooth, 0.3f, 1f);
        });
        hall.Stand(nameof(ApplyForceAtPointHarmable), static root =>
        {
            var crate = root.Box(new Vector3(-0.6f, 0.2f, 0f), new Vector3(0.5f, 0.5f, 0.5f), Things.Blue);
            var box = crate.Add<BoxCollider>();
            var pushed = crate.Add<ApplyForceAtPointHarmable>();
            (pushed.rigidbody, pushed.colliders, pushed.IsActive) = (crate.Add<RigidBody>(), [box], true);
            (pushed.harmedBy, pushed.force) = (DamageType.PlayerSword, 1.2f);
            (pushed.rigidbody.IsKinematic, pushed.rigidbody.UseGravity) = (false, false);
            var hand = root.Point(default);
            root.Every(0.5f, times =>
            {
                // The hand makes a half turn between hits, 90 then -90 degrees, so successive hits
                // come with opposite directions.
                hand.Rotation = Quaternion.Euler(0f, times % 2 == 0 ? 90f : -90f, 0f);
                foreach (var struck in HarmableManager.GetHarmables(box)!) struck.ReceiveDamage(1, hand, DamageType.PlayerSword);
            });
        });

        hall.Stand(nameof(RandomIdleID), static root =>
        {
            var controller = new AnimatorController("Idler").Integer("IdleID");
            var body = controller.Layer("Body");
            // The number of idle states must match the loop below. Value 0 has no transition and
            // stays in First, while 1 and 2 lead to stars tilted by 24 and 48 degrees. A still
            // star is a valid result, so movement is not checked.
            var idles = body.Machine("Idles").With(new RandomIdleID { numOfIdleStates = 3 });
            root.Star(new Vector3(0f, 0.9f, 0f), 0.6f, Things.Gold).Name = "Star";
            var first = idles.State("First", new AnimationClip("First", 0.3f).Turn("Star", (0f, Quaternion.Identity)));
            for (var i = 1; i < 3; i++)
            {
                var clip = new AnimationClip($"Idle{i}", 0.3f).Turn("Star", (0f, Quaternion.Euler(0f, 0f, i * 24f)));
                first.To(idles.State($"Idle{i}", clip)).WhenEqual("IdleID", i);
            }

            root.Object.Add<Animator>().Controller = controller;
        }, moves: false);
        // Not a static lambda, because it reads the hall's effects.
        hall.Stand(nameof(InstantiateSceneObject), root =>
        {
            var template = hall.Effects.Get<SceneObject>("Orbs/Experience")!;
            // Written to the template itself, as the spawner is given no position. Stand has
            // already placed the root, so this is the final place.
            template.Transform.Position = root.Position;
            root.Object.Add<InstantiateSceneObject>().mySceneObject = template;
        }, moves: false);
        hall.Stand(nameof(ChangeMeshFromArray), static root =>
        {
            var shown = root.Box(new Vector3(0f, 0.2f, 0f), new Vector3(0.9f, 0.9f, 0.9f), Things.Red).Get<MeshFilter>()!;
            // This star only supplies a mesh. At 3 below the root it lies under the floor, which
            // ends at -1.
            var star = root.Star(new Vector3(0f, -3f, 0f), 0.8f, Things.Red).Get<MeshFilter>()!;
            var change = root.Object.Add<ChangeMeshFromArray>();
            (change.meshFilter, change.meshes) = (shown, [shown.SharedMesh, star.SharedMesh]);
            root.Every(0.5f, times =>
            {
                // Index 0 is the box and 1 the star. Choosing the index comes first, then SetMesh
                // applies it.
                change.selGridInt = times % 2;
                change.SetMesh();
            });
        });
        hall.Stand(nameof(CharControl), static root =>
        {
            var controller = new AnimatorController("Walker").Float("Speed").Float("Direction").Bool("Input").Bool("ExitAttack")
                .Trigger("AttackTrigger").Trigger("Dodge");
            var body = controller.Layer("Body");
            root.Box(default, new Vector3(0.4f, 1.2f, 0.4f), Things.Cream).Name = "Doll";
            var standing = body.State("Standing", new AnimationClip("Standing", 0.2f).Turn("Doll", (0f, Quaternion.Identity)));
            // The blow swings to -70 degrees at 0.15 s and is back at 0.3 s, before the next key
            // press 0.4 s after the last.
            var striking = body.State("Striking", new AnimationClip("Striking", 0.3f).Turn(
                "Doll", (0f, Quaternion.Identity), (0.15f, Quaternion.Euler(0f, 0f, -70f)), (0.3f, Quaternion.Identity)));
            standing.To(striking).When("AttackTrigger");
            striking.To(standing).After(1f);
            root.Object.Add<Animator>().Controller = controller;
            root.Object.Add<CharControl>().hasInputBool = true;
            root.Object.Add<SpaceAttack>();
            root.Every(0.4f, static _ => Things.Tap(Key.L));
        });
        hall.Stand(nameof(ColliderGizmo), static root =>
        {
            // A static switch, so it holds for the whole hall and not just for this stand.
            DebugLines.Enabled = true;
            var ball = root.Circling(new Vector3(0f, 0.8f, 0f), 0.4f).Object;
            ball.Add<SphereCollider>();
            ball.Add<ColliderGizmo>();
            ball.Add<LineGizmo>().target = root;
        });
    }

    /// <summary>
    /// Builds a gate with an output point 0.6 above it and hands back both inputs, so that a caller
    /// can switch them.
    /// </summary>
    private static LogicGate Gate(Transform root, LogicGate.GateType type, out LogicGateInput a, out LogicGateInput b)
    {
        var gate = root.Box(new Vector3(-0.5f, 0f, 0f), new Vector3(0.5f, 0.5f, 0.5f), Things.Ink).Add<LogicGate>();
        (gate.gateType, gate.outputTransform) = (type, gate.Transform.Point(new Vector3(0f, 0.6f, 0f)));
        // The gate gets no reference to this renderer or the inputs here. Only their names and
        // their place below the gate connect them, so keep the spelling as it is.
        gate.Transform.Point(default, "LineRendererOutPut").Object.Add<LineRenderer>();
        a = gate.Transform.Point(default, "InputA").Object.Add<LogicGateInput>();
        b = gate.Transform.Point(default, "InputB").Object.Add<LogicGateInput>();
        return gate;
    }
}
