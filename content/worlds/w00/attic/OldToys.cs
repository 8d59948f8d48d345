using System;
using Engine;

namespace Vimbrel.Content.W00;

/// <summary>Builds more old toys near the tin in which they are stored, such as a drawbridge and a catapult made of matches.</summary>
internal static class OldToys
{
    private static readonly Color Paper = new(0.99f, 0.96f, 0.88f), Ink = new(0.16f, 0.13f, 0.2f);

    private static RigidBody? tooth;
    private static SceneObject? button;
    private static OneShotParticles? chalk;

    static OldToys() => CleanStart.Register(static () => (tooth, button, chalk) = (null, null, null));

    public static void Add(Workshop workshop)
    {
        var bundle = workshop.Keep("machines");
        tooth = bundle.AddTemplate("Attic/Paper tooth", static () =>
        {
            var body = Folded("Paper tooth", new Card { Fineness = 0.3f }.Paint(Paper).Cone(5, 0.13f, 0.1f, 0f, 0.16f)
                .Cone(5, 0.05f, 0.02f, -0.14f, 0f)).Add<RigidBody>();
            body.IsKinematic = false;
            body.Object.Add<SphereCollider>().Radius = 0.12f;
            // The paper tooth disappears after 9 seconds.
            body.Object.Add<RatSmudge>().stayTime = 9f;
            return body;
        });
        button = bundle.AddTemplate("Attic/Button", static () => Folded("Button", new Card { Fineness = 0.3f }
            .Paint(new Color(0.30f, 0.52f, 0.80f)).Cone(14, 0.26f, 0.24f, 0f, 0.07f).Paint(Ink)
                .Block(-0.07f, 0.07f, 0f, 0.05f, 0.01f, 0.05f)
            .Block(0.07f, 0.07f, 0f, 0.05f, 0.01f, 0.05f), new Vector3(24.4f, 0f, 0.2f)).Transform).Object;
        chalk = bundle.AddTemplate("Attic/Chalk", static () => MakeChalk());
    }

    /// <summary>Creates the sneeze of the toy mouse: a puff of chalk that returns to its nose.</summary>
    public static Order Sneeze(SceneObject nose)
    {
        var sneeze = Machine.Part<OneShotParticleSystemPingable>(nose.Transform, "Sneeze", new Vector3(0f, 0.25f, 0.5f));
        sneeze.particles = chalk!;
        return Order.To(sneeze);
    }

    public static void AddOldToys(this Scenery attic, Vector3 tin)
    {
        new SceneObject("Who plays").Add<GlobalVars>();
        Bridge(attic, new Vector3(20.8f, 0f, 4.5f));
        Teeth(tin + new Vector3(-2.6f, 4.6f, -0.6f));
        Spool(attic, tin + new Vector3(-3.9f, 0f, -0.6f));
        Catapult(attic, new Vector3(20.7f, 0f, 3.1f));
        Ray(attic, tin + new Vector3(1.55f, 0f, 0.2f));
        Frog(attic, tin + new Vector3(-0.6f, 1.95f, 0.2f));

        var star = new Card { Fineness = 0.3f }.Shine(attic.Palette.Window);
        for (var i = 0; i < 4; i++)
            star.At(default, Quaternion.AngleAxis(i * 90f, Vector3.Forward)).Cutout(0f, new(-0.05f, 0f), new(0f, 0.34f), new(0.05f, 0f));
        var sparkle = attic.Place("Sparkle", star, tin + new Vector3(-1f, 1.7f, -1f)).Add<InteractStar>();
        sparkle.scaleSize = 1f;
        sparkle.scaleSpeed = 1.4f;
        sparkle.rotateSpeed = 60f;
        sparkle.intervalTime = 3.5f;
        sparkle.scaleCurve = new Curve(new CurveKey(0f, 0f), new CurveKey(0.4f, 1f), new CurveKey(1f, 0f));
        // Adds another button, like those on clothes. Its position is stored in the template.
        new SceneObject("One button more").Add<InstantiateSceneObject>().mySceneObject = button;
    }

    /// <summary>
    /// Adds a drawbridge of two matches. It moves up and down forever, because it is controlled by a NOT gate whose output is connected to
    /// its own input.
    /// </summary>
    private static void Bridge(Scenery attic, Vector3 at)
    {
        var gate = new SceneObject("Gate that says no") { Transform = { Position = at } }.Add<LogicGate>();
        (gate.gateType, gate.outputTransform) = (LogicGate.GateType.NOT, gate.Transform);
        var posts = new Card { Fineness = 0.4f }.Paint(attic.Palette.Cloth).Block(-0.5f, 0f, -0.3f, 0.12f, 0.9f, 0.12f)
            .Block(-0.5f, 0f, 0.3f, 0.12f, 0.9f, 0.12f);
        attic.Place("Posts", posts, default, 0f, gate.Transform);
        var bridge = new SceneObject("InputA");
        bridge.Transform.SetParent(gate.Transform, keepWorldPlacement: false);
        var deck = new Card { Fineness = 0.4f }.Paint(attic.Palette.Path).Box(new Vector3(0f, 0f, -0.26f), new Vector3(1.1f, 0.06f, 0.26f))
            .Paint(attic.Palette.Wood).Box(new Vector3(0.2f, 0.06f, -0.26f), new Vector3(0.26f, 0.08f, 0.26f))
            .Box(new Vector3(0.7f, 0.06f, -0.26f), new Vector3(0.76f, 0.08f, 0.26f));
        attic.Place("Deck", deck, new Vector3(-0.44f, 0.05f, 0f), 0f, bridge.Transform);
        var player = bridge.Add<ClipPlayer>();
        player.playsOnActivation = false;
        player.clips = [new ClipPlayerEntry
        {
            clip = new AnimationClip("Open", 1.4f).Turn("Deck", (0f, Quaternion.Identity), (1.4f, Quaternion.Euler(0f, 0f, 78f))),
        }];
        bridge.Add<DrawBridge>();
        bridge.Add<LogicGateInput>();
        gate.target = bridge;
    }

    /// <summary>Adds paper teeth that fall from above, one every 15 seconds.</summary>
    private static void Teeth(Vector3 at)
    {
        var falls = new SceneObject("First teeth") { Transform = { Position = at } }.Add<FallingTeethSpawner>();
        falls.toothTemplate = tooth!;
        falls.frequency = 15f;
        falls.offset = -9f;
        falls.fallSpeed = 1f;
    }

    /// <summary>Adds a spool that flies away when the hero hits it.</summary>
    private static void Spool(Scenery attic, Vector3 at)
    {
        var card = new Card { Fineness = 0.4f }.Paint(attic.Palette.Path).Cone(14, 0.3f, 0.3f, -0.26f, -0.2f)
            .Cone(14, 0.3f, 0.3f, 0.2f, 0.26f).Paint(new Color(0.86f, 0.16f, 0.16f)).Cone(14, 0.22f, 0.22f, -0.2f, 0.2f);
        var spool = attic.Place("Spool", card, at + Vector3.Up * 0.32f);
        spool.Layer = GameLayers.Agent;
        var body = spool.Add<RigidBody>();
        (body.IsKinematic, body.UseGravity) = (false, true);
        var ball = spool.Add<SphereCollider>();
        ball.Radius = 0.28f;
        var flies = spool.Add<ApplyForceAtPointHarmable>();
        flies.rigidbody = body;
        flies.colliders = [ball];
        flies.isActive = true;
        flies.force = 3f;
        flies.harmedBy = DamageType.PlayerSword | DamageType.PlayerWindupSword;
        foreach (var seen in (ReadOnlySpan<StrikeEffect2>)[StrikeEffect2.HitSpark, StrikeEffect2.SoundHitCardboard])
            flies.strikeEffects2.SetBit((int)seen, true);
    }

    /// <summary>
    /// Adds a catapult made of matches, and four small pieces of card next to it. Objects that belong together have the same colour.
    /// </summary>
    private static void Catapult(Scenery attic, Vector3 at)
    {
        var frame = new Card { Fineness = 0.4f }.Paint(attic.Palette.Wood).Block(-0.3f, 0f, 0f, 0.1f, 0.36f, 0.7f)
            .Block(0.3f, 0f, 0f, 0.1f, 0.36f, 0.7f).Paint(attic.Palette.Path)
                .Beam(new Vector3(0f, 0.3f, -0.3f), new Vector3(0f, 0.85f, 0.4f), 0.09f);
        var catapult = attic.Place("Catapult of matches", frame, at, 24f).Add<CatapultColor>();
        (catapult.colors, catapult.symbolMat1) = (CatapultColor.ColorList.orange, new Material("Level/Paper") { Name = "Sign" });
        var sign = attic.Place("Sign", new Card { Fineness = 0.3f }.Paint(attic.Palette.Gold).Block(0f, 0.4f, -0.2f, 0.3f, 0.2f, 0.04f),
            default, 0f,
            catapult.Transform);
        catapult.symbol1Renderers = [sign.Get<MeshRenderer>()!];
        for (var i = 0; i < 4; i++)
        {
            var piece = attic.Place($"Piece {i + 1}", new Card { Fineness = 0.3f }.Paint(Color.White).Cone(4 + i, 0.14f, 0.14f, 0f, 0.1f),
                at + new Vector3(0.75f + i % 2 * 0.4f, 0f, -0.3f + i / 2 * 0.45f));
            var code = piece.Add<InteractableColorCode>();
            (code.colors, code.model) = ((InteractableColorCode.ColorCodes)i, piece.Transform);
        }
    }

    /// <summary>Adds a ray of light between a piece of mirror and a key.</summary>
    private static void Ray(Scenery attic, Vector3 at)
    {
        var ray = new SceneObject("First light").Add<HoloRay>();
        Transform End(string name, Vector3 place, Card card) => attic.Place(name, card, at + place).Transform;
        ray.target01 = End("Shard", new Vector3(0f, 0.5f, 1.4f), new Card { Fineness = 0.3f }.Paint(attic.Palette.Foam)
            .Cutout(0.03f, new(-0.2f, -0.4f), new(-0.1f, 0.2f), new(0.2f, 0.1f), new(0.12f, -0.4f)));
        ray.target02 = End("Key", new Vector3(0.2f, 0.3f, -0.8f), new Card { Fineness = 0.3f }.Paint(attic.Palette.Gold)
            .Block(0f, -0.3f, 0f, 0.06f, 0.5f, 0.05f).Block(0f, 0.16f, 0f, 0.22f, 0.18f, 0.05f));
        Transform Half(string name) => attic.Place(name, new Card { Fineness = 0.4f }.Shine(new Color(1f, 0.92f, 0.62f))
            .Box(new Vector3(-0.02f, -0.02f, 0f), new Vector3(0.02f, 0.02f, 1.15f)), default, 0f, ray.Transform).Transform;
        (ray.bone01, ray.bone02) = (Half("Near half"), Half("Far half"));
    }

    /// <summary>Adds a tin frog that croaks two notes every 11 seconds.</summary>
    private static void Frog(Scenery attic, Vector3 at)
    {
        Color green = new(0.42f, 0.66f, 0.36f);
        var card = new Card { Fineness = 0.3f }.Ball(new Vector3(0f, 0.14f, 0f), 0.2f, green, Color.Lerp(green, Ink, 0.3f), 0.8f);
        foreach (var side in (float[])[-0.09f, 0.09f])
            card.Ball(new Vector3(side, 0.31f, -0.08f), 0.07f, Paper, green).Paint(Ink).Block(side, 0.3f, -0.15f, 0.03f, 0.04f, 0.02f);
        var frog = attic.Place("Tin frog", card, at, 12f);
        var voice = frog.Add<AudioSource>();
        (voice.Group, voice.Volume) = (Mixing.Foes, 0.25f);
        var says = frog.Add<MorphAndSound>();
        says.playOnCreation = true;
        says.looping = true;
        says.timeBetween = 0.2f;
        says.sounds = [new MorphAndSound.Sounds { audio = Sounds.Of("ToyF4")[0], duration = 0.3f, delay = 11f },
            new MorphAndSound.Sounds { audio = Sounds.Of("ToyC5")[0], duration = 0.5f }];
    }

    private static OneShotParticles MakeChalk()
    {
        var burst = new SceneObject("Chalk").Add<OneShotParticles>();
        var puff = new SceneObject("Puff").Add<ParticleSystem>();
        puff.Transform.SetParent(burst.Transform, keepWorldPlacement: false);
        puff.Shape = ParticleShape.Cone(24f, 0.05f);
        puff.StartSpeed = 1.6f;
        puff.StartLifetime = 1.4f;
        puff.MaxParticles = 24;
        puff.EmissionRate = 30f;
        puff.StartSize = new ParticleNumber(0.14f, 0.3f);
        puff.Loop = false;
        puff.PlayOnCreation = false;
        puff.Renderer.SharedMaterial = CutPaper.Material("Chalk", static (x, y) => 0.9f - MathF.Sqrt(x * x + y * y));
        burst.targetParticles = puff;
        var back = burst.Object.Add<RewindParticleEffect>();
        back.particleSystem = puff;
        back.particleTimeCurve = new Curve(new CurveKey(0f, 0f), new CurveKey(0.7f, 0.9f), new CurveKey(1.5f, 0f));
        return burst;
    }

    private static SceneObject Folded(string name, Card card, Vector3 at = default)
    {
        var thing = new SceneObject(name) { Transform = { Position = at } };
        thing.Add<MeshFilter>().SharedMesh = card.Fold(name);
        thing.Add<MeshRenderer>().SharedMaterial = new Material("Level/Paper") { Name = name };
        return thing;
    }
}
