/*
 * Fills a scene with senders and receivers and wires them to each other. The Place methods create
 * the parts and sort their inputs and outputs into lists; BuildParts then walks through these
 * lists and lets Wire connect the outputs to the receivers. The lists decide who may signal whom,
 * so a new part has to go into the right one, or it stays unconnected or starts an endless
 * exchange. StockRoom finds several parts by their names and reads their state, so names used
 * there must be kept.
 */
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Tests.Signals;

/// <summary>Creates the parts of the stock room and their wires.</summary>
internal sealed class StockRoomBuilder(short firstIdentifier = 0)
{
    /// <summary>
    /// Seconds between two neighbouring wires of one output, so that its receivers react one after
    /// another instead of in the same moment.
    /// </summary>
    private const float BetweenWires = 0.06f;

    /// <summary>
    /// Identifiers are given out from the number passed to the constructor, so a caller can choose
    /// another range for these parts.
    /// </summary>
    private readonly Level level = new(firstIdentifier);

    // The receivers: "doers" send no signals themselves, "tellers" do. Tellers aren't wired to each other, because their signals would
    // circulate for ever.
    private readonly List<PingParameter> doers = [];
    private readonly List<PingParameter> tellers = [];
    /// <summary>
    /// Receivers that hold an on or off state and take activations instead of pings. The next list
    /// has those that also send signals.
    /// </summary>
    private readonly List<ActivatableStateBehaviour> levels = [];
    private readonly List<ActivatableStateBehaviour> tellingLevels = [];
    /// <summary>
    /// Outputs of what the player operates; the next list has outputs that are set off by other
    /// signals.
    /// </summary>
    private readonly List<BehaviourTriggerCollection> touched = [];
    private readonly List<BehaviourTriggerCollection> told = [];

    // Outputs that are only connected to pings. If they also sent activations, these would contradict the ones from the sender's first
    // output.
    private readonly List<BehaviourTriggerCollection> pinging = [];
    /// <summary>
    /// Number of outputs wired so far, over all three loops in BuildParts. Whether it is odd or
    /// even decides what an output sends, so a new output changes the direction of those wired
    /// after it.
    /// </summary>
    private int wired;

    /// <summary>
    /// Adds what the parts need around them: the hero, the combat manager and a floor of 40 by 40
    /// units to walk on. BuildParts can be called alone where these already exist.
    /// </summary>
    public void Build()
    {
        Level.Hero();
        new SceneObject("Combat").Add<CombatManager>();
        var floor = new NavigationMeshBuilder { Clearance = 0f };
        floor.Walk("Floor", 0, new(-20f, 0f, -20f), new(-20f, 0f, 20f), new(20f, 0f, 20f), new(20f, 0f, -20f));
        new SceneObject("Walkable").Add<NavigationMesh>().Triangles = floor.Build();
        BuildParts();
    }

    /// <summary>
    /// Everything is placed before anything is wired, because an output is connected only to the
    /// receivers that are in the lists by then.
    /// </summary>
    public void BuildParts()
    {
        PlaceWhatIsTouched();
        PlaceWhatCounts();
        PlaceWhatMoves();
        PlaceWhatShows();
        PlaceWhatSounds();
        // Only these outputs reach the tellers. The following two loops leave them out, which
        // keeps one teller from setting off another.
        foreach (var output in touched) Wire(output, [.. doers, .. tellers], [.. levels, .. tellingLevels]);
        foreach (var output in told) Wire(output, doers, levels);
        foreach (var output in pinging) Wire(output, doers, []);
    }

    /// <summary>
    /// Connects an output to the given receivers. The first output switches its receivers on, the second one switches them off, and so on.
    /// </summary>
    private void Wire(BehaviourTriggerCollection output, List<PingParameter> takers, List<ActivatableStateBehaviour> receivers)
    {
        // Counted up before use, so the first output has number 1, which is odd and means "on".
        // That is the target's; the handle's activations get number 2 and mean "off".
        wired++;
        var delay = 0f;
        foreach (var taker in takers)
        {
            // One entry serves many outputs. Without a copy, a later output would change the
            // direction of wires that exist already.
            var ping = taker.Clone();
            // Tellers keep the parameters they were registered with. The combat relay, for
            // example, gets true from each output that reaches it.
            if (doers.Contains(taker))
                (ping.boolParameter, ping.playDirectionParameter) = (wired % 2 == 1, wired % 2 == 1
                    ? PlayDirection.Forward : PlayDirection.Reverse);
            // The delay is raised before it is passed on: the first wire has 0.06 s, the second
            // 0.12 s, the tenth 0.6 s.
            output.Add(Level.Ping(ping, delay += BetweenWires));
        }

        // Each receiver has so many senders that one of them is nearly always on. With XOR, the receivers still switch on and off.
        foreach (var receiver in receivers) receiver.logic = Logic.XOR;
        // Activations start again at 0.06 s, so they run alongside the pings instead of after the
        // last one.
        delay = 0f;
        foreach (var receiver in receivers) output.Add(new BehaviourTrigger(receiver, activate: true, delay += BetweenWires));
    }

    private void PlaceWhatIsTouched()
    {
        var target = level.Place<HitableStateBehaviour>();
        (target.isActive, target.harmedBy, target.colliders) = (true, DamageType.PlayerSword, [target.Object.Add<BoxCollider>()]);
        touched.Add(target.targets);
        // The target is a receiver as well and can be switched off by other outputs, after which
        // hits no longer count. Its own output is the first one wired and sends "on", so a hit
        // doesn't disable it.
        Switches(target);

        var handle = level.Place<UseableRelay>();
        // The handle starts locked. The UseActivatable below refers to it and is wired as a
        // receiver, so signals decide when the hero can use it.
        handle.CanBeUsed = false;
        touched.Add(handle.activations);
        pinging.Add(handle.deactivations);
        var button = level.Place<UseableObject>();
        button.useType = UseType.Kick;

        // Saves don't contain whether the button has been used, so its output only sends pings. An activation couldn't be repeated after
        // loading a save.
        pinging.Add(button.activations);

        var use = level.Place<UsePingable>();
        use.useable = button;
        Takes(use, PingParameterType.None);
        var type = level.Place<UseableTypePingable>();
        type.targetUsable = button;
        // Differs from the Kick that the button starts with, so that the ping makes a change.
        Takes(type, PingParameterType.Int, number: (int)UseType.Knock);
        var lockable = level.Place<UseActivatable>();
        lockable.interactable = handle;
        levels.Add(lockable);
        // Placed without a name, because StockRoom looks for it by the name of its type.
        levels.Add(level.Place<Lamp>());
    }

    private void PlaceWhatCounts()
    {
        var counter = level.Place<PingableCounter>();
        counter.counterTarget = 3;
        Tells(counter, counter.targets, PingParameterType.None);

        var counters = level.Place<PingableCounterMultipleTargets>();
        // Two limits give two outputs of one component. Only the first one is wired to activations
        // too; the second just sends pings.
        counters.targets = [new() { counterTarget = 2 }, new() { counterTarget = 5 }];
        Tells(counters, counters.targets[0].target, PingParameterType.None);
        pinging.Add(counters.targets[1].target);

        var timer = level.Place<PingableTimer>();
        timer.delay = 1.3f;
        Tells(timer, timer.targets, PingParameterType.PlayControls);

        var relay = level.Place<CombatPingableRelay>();
        relay.combatant = CombatantType.Rat;
        Tells(relay, relay.combatEnterTargets, PingParameterType.Bool, true);
        pinging.Add(relay.combatExitEscapeTargets);
        var fight = level.Place<CombatPingable>();
        // The same type as the relay above, which otherwise wouldn't notice this fight.
        fight.type = CombatantType.Rat;
        Switches(fight);

        var number = level.Place<VariablePingable>();
        number.variable = Variable.W03_RainState;
        // The number is fixed: Wire changes only the bool and the direction, so each output sets
        // the variable to 7.
        Takes(number, PingParameterType.Int, number: 7);
        // The condition uses another variable than the one set by the component above, because the relay evaluates the condition again
        // after a save has been loaded.
        var condition = new VariableCondition
        {
            variable = Variable.PhoneDefeatState, comparison = VariableComparison.IsLessThan, value = 6
        };
        var gate = level.Place<VariablePingableRelay>();
        // The gate and the valve share one condition object, so they let signals through under the
        // same circumstances.
        gate.conditions.conditions = [condition];
        Tells(gate, gate.onPingSatisfied, PingParameterType.None);
        var valve = level.Place<VariableActivatableRelay>();
        valve.conditions.conditions = [condition];
        // Does by hand what Tells does for receivers of pings: the output goes to told, the
        // component itself to the receivers that also send.
        told.Add(valve.onActivateSatisfied);
        tellingLevels.Add(valve);

        Switches(level.Place<CheckPoint>());
        Takes(level.Place<ObjectivePingable>(), PingParameterType.None);
        Takes(level.Place<InventoryPingable>(), PingParameterType.None);
        Switches(level.Place<PlayerCanAttackPingable>());
    }

    private void PlaceWhatMoves()
    {
        var chaser = level.Place<ControlledTransform>("Chaser", new Vector3(-9f, 0f, 0f));
        // Sits on the chaser's own object and moves it from x = -9 towards the goal. StockRoom
        // follows its x position.
        var towards = level.AddTo<MoveTowardsPingable>(chaser);
        (towards.transformToMove, towards.target, towards.speed) = (chaser, level.Place<ControlledTransform>("Goal"), 2f);
        Switches(towards);

        var block = level.Place<ControlledTransform>("Block");
        var knock = level.AddTo<TargetKnockbackPingable>(block);
        knock.target = block;
        Takes(knock, PingParameterType.None);
        // The knock and the shake both move the same block, so their effects can overlap.
        var shake = level.AddTo<ObjectShakePingable>(block);
        shake.target = block;
        Takes(shake, PingParameterType.Float, value: 0.3f);

        var mill = level.Place<Windmill>();
        // Read from the inside out: Model hangs below the mill, Windmill below Model, and Wings
        // below Windmill. StockRoom reads the rotation of Model.
        Child(Child(Child(mill.Transform, "Model"), "Windmill"), "Wings");
        (mill.wingSpeed, mill.wingAccelerationTime, mill.rotationSmoothTime, mill.snapFactor) = (200f, 0.7f, 0.1f, 0.4f);
        // Four outputs exist, but only the first one gets wires.
        mill.affectedObjects = [new(), new(), new(), new()];
        told.Add(mill.affectedObjects[0]!);
        pinging.Add(mill.onAnyDisabled);
        tellingLevels.Add(mill);
        var head = level.Place<WindmillRotation>();
        // The yard is a root object that the head and the mill share as their parent. The head has
        // to be moved first, because the next step reads the parent from it.
        head.Transform.SetParent(Child(null, "Mill yard"));
        mill.Transform.SetParent(head.Transform.Parent);
        tellingLevels.Add(head);

        var gears = level.Place<PlanetaryGears>();
        gears.localRotationAxis = Vector3.Up;
        (gears.ringGear, gears.planetCarrier, gears.sunGear) = (Wheel("Ring"), Wheel("Carrier"), Wheel("Sun"));
        gears.planetGears = [Wheel("Planet")];
        // The ring turns by itself and isn't in any list, so no signal reaches it. StockRoom
        // watches the planet, which has to be moved by the gears.
        var ring = level.AddTo<SustainedRotationPingable>(gears.ringGear);
        (ring.target, ring.rotationAxis, ring.rotationSpeed) = (ring.Transform, Axis.YAxis, 50f);

        ControlledTransform Wheel(string name) => level.Place<ControlledTransform>(name);
    }

    private void PlaceWhatShows()
    {
        var wall = level.Place<ColliderPingable>("Wall", new Vector3(0f, 0f, 50f));
        // The collider is added by hand, because StockRoom looks for one on this object and for
        // the renderers, projector and mesh on the others below.
        wall.Object.Add<BoxCollider>();
        Takes(wall, PingParameterType.None);
        var paper = level.Place<RendererPingable>("Paper");
        paper.Object.Add<MeshRenderer>();
        Takes(paper, PingParameterType.None);
        var card = level.Place<RendererPingableMultipleTargets>("Card");
        card.targets = [card.Object.Add<MeshRenderer>()];
        Takes(card, PingParameterType.None);

        var spot = level.Place<ProjectorPingable>("Spot");
        spot.projector = spot.Object.Add<Projector>();
        (spot.projector.OrthographicSize, spot.lerpInDuration, spot.lerpOutDuration) = (3f, 0.2f, 0.3f);
        Takes(spot, PingParameterType.None);

        var glow = level.Place<VertexColorPingable>("Glow");
        // StockRoom reads the red part of the first vertex colour, so the mesh needs colours from
        // the start.
        glow.Object.Add<MeshFilter>().SharedMesh = Triangle();
        glow.fadeTime = 0.3f;
        Switches(glow);

        var face = level.Place<BlendShapePingable>("Face");
        // Blend shape 0 is the only one that Triangle creates, and the one whose weight StockRoom
        // reads.
        face.Object.Add<SkinnedRenderer>().SharedMesh = Triangle();
        (face.controlledSkinnedMeshRenderer, face.blendShape, face.durationIn, face.durationOut) =
            (level.AddTo<ControlledSkinnedMeshRenderer>(face), 0, 0.3f, 0.4f);
        Takes(face, PingParameterType.PlayDirection);

        PlaceDancer();
    }

    private void PlaceDancer()
    {
        // These names have to match those given to Drive below and those that StockRoom reads.
        var steps = new AnimatorController("Dancer").Float("Speed").Integer("Step").Bool("Bow");
        var body = steps.Layer("Body");
        var idle = body.State("Idle");
        // Twirl leads back to Idle, but no transition leads into it. It is entered only through
        // the AnimatorStatePingable below.
        body.State("Twirl").To(idle).After(0.8f).Over(0.1f);
        var dancer = level.Place<ControlledAnimator>("Dancer");
        dancer.animator = dancer.Object.Add<Animator>();
        dancer.animator.Controller = steps;

        Takes(Drive<AnimatorIntPingable>("Step"), PingParameterType.Int, number: 1);
        Switches(Drive<AnimatorBoolPingable>("Bow"));
        var speed = Drive<AnimatorFloatPingable>("Speed");
        speed.duration = 0.3f;
        Switches(speed);
        var twirl = level.AddTo<AnimatorStatePingable>(dancer);
        (twirl.controlledAnimator, twirl.state) = (dancer, "Twirl");
        // Added directly instead of through Tells, because its output must not go to told, where
        // it would reach the other receivers.
        tellers.Add(new PingParameter { pingableTarget = twirl });

        // After a save has been loaded, the animation may end a frame later than without loading. Its end is only connected to a lamp, so
        // that no other receiver is delayed.
        twirl.onAnimationDone.Add(level.Place<Lamp>("Finale"));

        var ears = level.AddTo<AnimationEventRelay>(dancer);
        dancer.Object.Add<AnimationEventHandler>();
        // Events are taken from the dancer's own object, where the handler has just been added.
        ears.targetTransform = dancer.Transform;
        told.Add(ears.activations);

        T Drive<T>(string parameter) where T : AnimatorParameterPingable
        {
            // The driver is put on the dancer's object, and the parameter name picks the value
            // that it changes.
            var driver = level.AddTo<T>(dancer);
            (driver.controlledAnimator, driver.parameter) = (dancer, parameter);
            return driver;
        }
    }

    private void PlaceWhatSounds()
    {
        var horn = level.Place<AudioSourcePingable>("Horn");
        horn.controlledAudioSource = Sounding(horn);
        (horn.fadeInDuration, horn.fadeOutDuration, horn.saveAudioState) = (0.5f, 0.8f, true);
        Switches(horn);

        var river = level.Place<AudioSourceVolumePingable>("River");
        river.targetControlledAudioSource = Sounding(river);
        (river.fadeInDuration, river.fadeOutDuration, river.normalizedTargetVolume) = (0.2f, 0.3f, 0f);
        Switches(river);

        var voice = level.Place<SubtitledAudioSourcePingable>("Voice");
        // The returned source isn't needed, as the voice has no field for it here; it only has to
        // be on the same object.
        Sounding(voice);
        (voice.fadeInDuration, voice.fadeOutDuration) = (0.2f, 0.3f);
        Takes(voice, PingParameterType.None);

        var beats = level.Place<DialogueEventRelayPingable>();
        // Registered with true, which Wire leaves alone for tellers, so no output sends it false.
        Tells(beats, beats.activations, PingParameterType.Bool, true);

        static ControlledAudioSource Sounding(PingableStateBehaviour on)
        {
            // One second of silence: a single channel with as many samples as the rate has per
            // second.
            on.Object.Add<AudioSource>().Clip = new AudioClip("Horn", new float[Sound.Rate], 1, Sound.Rate);
            var source = on.Object.Add<SubtitledAudioSource>();
            // The source shares the identifier of the component that it belongs to, instead of
            // using up one of the level's.
            source.Identifier = on.Identifier;
            return source;
        }
    }

    /// <summary>
    /// Registers both ends of a component: its output goes to told and its input to tellers. The
    /// value of isOn reaches the component unchanged.
    /// </summary>
    private void Tells(PingableStateBehaviour taker, BehaviourTriggerCollection output, PingParameterType type, bool isOn = false)
    {
        told.Add(output);
        tellers.Add(new PingParameter { pingableTarget = taker, parameterType = type, boolParameter = isOn });
    }

    private void Switches(PingableStateBehaviour taker) => Takes(taker, PingParameterType.Bool);

    /// <summary>
    /// The bool isn't set here, because Wire overwrites it for each output. The number and the
    /// value stay as given.
    /// </summary>
    private void Takes(PingableStateBehaviour taker, PingParameterType type, int number = 0, float value = 0f) =>
        doers.Add(new PingParameter { pingableTarget = taker, parameterType = type, intParameter = number, floatParameter = value });

    /// <summary>
    /// Without a parent, the new object becomes a root of the scene.
    /// </summary>
    private static Transform Child(Transform? parent, string name)
    {
        var child = new SceneObject(name).Transform;
        child.SetParent(parent);
        return child;
    }

    /// <summary>
    /// Creates a new mesh on each call, so colour changes on one object don't show on another.
    /// Colours, corners and blend shape offsets have three entries each, one per corner.
    /// </summary>
    private static Mesh Triangle()
    {
        var mesh = new Mesh { Colors = [default, default, default] };
        mesh.SetVertices([Vector3.Zero, Vector3.Up, Vector3.Right]);
        mesh.AddBlendShape(new BlendShape("Smile", [Vector3.Up, Vector3.Up, Vector3.Up]));
        return mesh;
    }
}
