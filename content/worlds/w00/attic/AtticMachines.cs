using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W00;

/// <summary>Builds the machines that exist only in the attic: the sword in the pincushion, and a crank whose knob is missing.</summary>
internal static class AtticMachines
{
    /// <summary>Adds the hero's sword, which sticks in the pincushion until he takes it.</summary>
    public static Starter SwordInCushion(this Scenery attic, Vector3 at)
    {
        var card = new Card { Fineness = 0.4f }.Paint(new Color(0.93f, 0.95f, 1f))
            .Cutout(0.05f, new(-0.05f, -0.3f), new(-0.06f, 0.75f), new(0.06f, 0.75f), new(0.05f, -0.3f));
        card.Paint(attic.Palette.Gold).Block(0f, 0.72f, 0f, 0.36f, 0.08f, 0.1f).Paint(attic.Palette.Cloth)
            .Block(0f, 0.8f, 0f, 0.09f, 0.26f, 0.09f).Paint(attic.Palette.Gold).Block(0f, 1.05f, 0f, 0.13f, 0.1f, 0.13f);
        var sword = attic.Place("Sword", card, at);
        var used = sword.Add<UseableRelay>();
        used.useType = UseType.SwordPickup;
        Starters.Reach(sword, new Vector3(0f, -0.45f, -1.25f), "OBJECT_HEROSWORD", "ACTION_PICK_UP");
        var use = sword.Add<UsePingable>();
        use.useable = used;
        var taken = new Starter(sword, used.activations, used.deactivations, Order.Switch(use, true), Order.Switch(use, false));
        // The sword disappears from the pincushion when the hero's hand closes around it, in the middle of the animation.
        var looks = sword.Add<RendererPingable>();
        looks.active = true;
        taken.Begins.Then(Order.Switch(looks, false).After(0.4f),
            Order.Reset(Machine.Part<PlayerSwordPingable>(null, "Sword in hand")).After(0.4f));
        // The hero raises the sword in the animation, so it must be in his hand. Later he sheathes it, as he does after a fight.
        var drawn = Machine.Part<PlayerSwordSheathPingable>(null, "Sword is drawn");
        taken.Begins.Then(Order.Switch(drawn, false).After(0.4f), Order.Reset(drawn).After(0.4f));
        taken.Begins.Then(Order.Switch(Machine.Part<PlayerCanAttackPingable>(null, "He can strike"), true), taken.Rest);
        return taken;
    }

    /// <summary>Adds a wooden knob that can jump off its crank. On the floor, each hit makes it roll on.</summary>
    public static (ControlledTransform Knob, Order HopsOff) Knob(this Scenery attic, Vector3 from, Vector3 to)
    {
        var card = new Card { Fineness = 0.4f }.Ball(default, 0.24f, attic.Palette.Gold, attic.Palette.Wood).Paint(attic.Palette.Cloth)
            .Block(0f, 0f, 0f, 0.14f, 0.52f, 0.14f);
        var thing = attic.Place("Knob", card, from);
        var knob = thing.Add<ControlledTransform>();
        knob.rigidbody = thing.Add<RigidBody>();
        var target = attic.Strikeable(thing, default, new Vector3(0.9f, 1.4f, 0.9f), StrikeEffect2.ParticleBrownSplinters,
            StrikeEffect2.SoundHitWood);
        var rolls = Machine.Part<TargetKnockbackPingable>(null, "Knob rolls");
        rolls.target = knob;
        rolls.knockbackSpeed = 8f;
        rolls.knockbackDistance = 2.2f;
        target.Struck.Then(Order.To(rolls));
        var hop = Machine.Part<TransformJumpPingable>(null, "Knob hops off", to);
        hop.controlledTransform = knob;
        hop.height = 1.4f;
        hop.duration = 0.7f;
        return (knob, Order.To(hop));
    }

    /// <summary>Makes a crank unusable until its missing knob lies next to it.</summary>
    /// <returns>The signal that the knob is there.</returns>
    public static Signal Lacks(this Scenery attic, Starter crank, ControlledTransform knob)
    {
        var stump = new Card { Fineness = 0.4f }.Paint(attic.Palette.Wood).Block(0f, 0.72f, -0.2f, 0.1f, 0.1f, 0.16f);
        attic.Place("Base", stump, default, 0f, crank.Transform);
        crank.Object.Add<BrokenHandle>().brokenHandleTop = knob.Transform;
        // The missing knob jumps onto the crank when it comes to rest nearby. The radius is large, so that the player doesn't have to aim
        // exactly. The jump is so low that the knob never leaves the crank's reach again, because then it would come off for a moment.
        return HopsFrom("Knob is here", crank.Transform.Position, 1.1f, knob, "Knob hops on",
            crank.Transform.Position + new Vector3(0f, 0.3f, -0.4f), high: 0.35f).Then(crank.Wake);
    }

    /// <summary>
    /// Makes the knob jump to a position when it comes to rest within the given circle. This returns a lost knob to the hero, or puts the
    /// knob onto its crank.
    /// </summary>
    public static Signal HopsFrom(string name, Vector3 middle, float radius, ControlledTransform knob, string hops, Vector3 to,
        float high = 0.7f)
    {
        var here = Machine.Part<TargetTriggerPingable>(null, name, middle);
        (here.matchType, here.matchingName) = (TargetTriggerPingable.MatchType.TransformName, knob.Name);
        var zone = new SceneObject("Zone") { Layer = GameLayers.Agent };
        zone.Transform.SetParent(here.Transform, keepWorldPlacement: false);
        var ball = zone.Add<SphereCollider>();
        (ball.Radius, ball.IsTrigger) = (radius, true);
        zone.Add<TriggerEnter>();
        // Without this, the zone wouldn't notice that the knob has left, and would work only once.
        zone.Add<TriggerExit>();
        zone.Add<RigidBody>().IsKinematic = true;
        var hop = Machine.Part<TransformJumpPingable>(null, hops, to);
        hop.controlledTransform = knob;
        hop.height = high;
        hop.duration = 0.35f;
        return new Signal(here.activations).Then(Order.To(hop).After(0.3f));
    }
}
