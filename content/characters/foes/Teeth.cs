using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Creates teeth that fall from above the stage. A whistle and a rotating shadow with a torn green rim announce where and when a tooth
/// lands.
/// </summary>
public static class Teeth
{
    /// <summary>Seconds from the whistle until the tooth lands.</summary>
    private const float Fall = 1.5f;

    private const float Height = 8f;

    /// <summary>
    /// Range in metres of the landing mark, which is projected from 1 m above the ground. With a longer range, the mark would also be
    /// visible on the side of the stage.
    /// </summary>
    private const float MarkReach = 1.1f;

    /// <summary>Colour of the rim that marks danger: around waves of darkness and where the toad or a tooth will land.</summary>
    internal static readonly Color Rim = new(0.36f, 0.90f, 0.68f);

    private static readonly Color Ivory = new(0.96f, 0.92f, 0.80f), Root = new(0.86f, 0.74f, 0.60f), Shade = new(0.16f, 0.08f, 0.22f);

    public static FallingTooth Tooth { get; private set; } = null!;

    /// <summary>A larger tooth, as wide as one bar of the xylophone on the last stage.</summary>
    public static FallingTooth Molar { get; private set; } = null!;

    /// <summary>Adds a zone in which teeth fall at random positions while it is switched on.</summary>
    /// <param name="at">Centre of the first circle in which teeth fall.</param>
    /// <param name="radius">Radius of each circle in metres.</param>
    /// <param name="others">Centres of further circles in which teeth fall.</param>
    public static FallingTeethZone ToothRain(this Scenery scenery, string name, Vector3 at, float radius, params Vector3[] others)
    {
        var thing = new SceneObject(name) { Transform = { Position = at } };
        var zone = thing.Add<FallingTeethZone>();
        var areas = Array.ConvertAll(others, other => Area(thing.Below("Area", other - at), radius));
        zone.toothTemplate = Tooth;
        zone.fallingTeethAreas = [Area(thing, radius), .. areas];
        zone.chanceOfHittingPlayer = 34;
        zone.timeToLocation = Fall;
        zone.fallingHeight = Height;
        zone.maxSimultaneousTeeth = 2;
        zone.damagePerHit = 1;
        (zone.minimumDelayBetweenTeeth, zone.maximumDelayBetweenTeeth) = (0.8f, 1.6f);
        return zone;
    }

    /// <summary>Adds a zone in which a tooth falls for each note of the tune.</summary>
    /// <param name="radius">Radius of the zone in metres.</param>
    /// <param name="places">Positions of the first teeth. One more falls at a random position or, just as often, on the hero.</param>
    public static FallingToothMelodyZone ToothTune(this Scenery scenery, string name, Vector3 at, float radius, params Vector3[] places)
    {
        var thing = new SceneObject(name) { Transform = { Position = at } };
        for (var i = 0; i <= places.Length; i++)
        {
            var note = thing.Below($"Note{i + 1}").Add<ToothNote>();
            note.fallingHeight = Height;
            note.fallMode = i < places.Length
                ? FallMode.StaticLocation : FallMode.Zone;
            note.chanceOfHittingPlayer = 34;
            if (i < places.Length) note.staticLocation = places[i];
        }

        var zone = thing.Add<FallingToothMelodyZone>();
        zone.toothTemplate = Molar;
        zone.fallingTeethAreas = [Area(new SceneObject(name + ": area") { Transform = { Position = at } }, radius)];
        zone.timeToLocation = Fall;
        zone.damagePerHit = 1;
        return zone;
    }

    internal static void Add(BundlePlan bundle)
    {
        var gone = bundle.AddTemplate("Characters/ToothGone", static () => Burst<FallingToothDisappearParticle>("Gone", 5));
        var dust = bundle.AddTemplate("Characters/ToothDust", static () => Burst<FallingToothImpactParticle>("Dust", 14));
        var crack = bundle.AddTemplate("Characters/ToothCrack", static () => MakeCrack());
        var pieces = bundle.AddTemplate("Characters/ToothPieces", () => MakePieces(gone));
        Tooth = bundle.AddTemplate("Characters/Tooth", () => Make("Tooth", 0.9f, pieces, dust, crack));
        Molar = bundle.AddTemplate("Characters/Molar", () => Make("Molar", 1.3f, pieces, dust, crack));
    }

    private static FallingTeethArea Area(SceneObject thing, float radius)
    {
        var area = thing.Add<FallingTeethArea>();
        area.fallRadius = radius;
        return area;
    }

    private static FallingTooth Make(string name, float radius, SplinteringTooth pieces, FallingToothImpactParticle dust,
        FallingToothImpactCrack crack)
    {
        var thing = new SceneObject(name) { Layer = GameLayers.Agent };
        var body = thing.Below("Body");
        body.Transform.LocalScale = Vector3.One * (radius / 0.9f);
        body.Layer = GameLayers.Agent;
        var card = new Card { Fineness = 1f }.Paint(Ivory).Cone(7, 0.10f, 0.34f, 0f, 0.35f, pleat: 0.12f)
            .Cone(7, 0.34f, 0.30f, 0.35f, 0.72f, pleat: 0.12f);
        foreach (var side in (float[])[-1f, 1f]) card.Paint(Root).At(side * 0.14f, 0f, 0f).Cone(5, 0.14f, 0.03f, 0.70f, 1.25f);
        body.Add<MeshFilter>().SharedMesh = card.Fold("Tooth");
        body.Add<MeshRenderer>().SharedMaterial = new Material("Level/Paper") { Name = "Tooth" };

        var tooth = thing.Add<FallingTooth>();
        tooth.damageRadius = radius;
        tooth.shadowSize = radius;
        tooth.hitGroundShake = Shakes.Small;
        tooth.splinteringToothTemplate = pieces;
        tooth.impactParticleTemplate = dust;
        tooth.impactCrackTemplate = crack;
        tooth.shadowProjector = thing.Below("Mark");
        var eye = tooth.shadowProjector.Below("Eye", Vector3.Up).Add<Projector>();
        eye.Transform.LocalRotation = Quaternion.Euler(90f, 0f, 0f);
        (eye.Far, eye.IgnoredLayers) = (MarkReach, 1 << GameLayers.Agent | 1 << GameLayers.Player);
        eye.Material = Decal("ToothMark", Color.White, Mark);
        // A flat disc replaces the shadow on devices that don't support projected decals.
        tooth.shadow = thing.Below("Disc").Transform;
        tooth.shadow.LocalScale = body.Transform.LocalScale;
        tooth.shadow.Object.Add<MeshFilter>().SharedMesh = new Card { Fineness = 1f }.Paint(Rim)
            .Cone(9, 0.85f, 0.80f, 0f, 0.01f, pleat: 0.2f).Paint(new Color(0.24f, 0.16f, 0.30f))
            .Cone(9, 0.72f, 0.68f, 0.01f, 0.014f, pleat: 0.2f).Fold("ToothDisc");
        tooth.shadow.Object.Add<MeshRenderer>().SharedMaterial = new Material("Level/Paper") { Name = "ToothDisc" };

        tooth.fallingSounds = Speak(Sounds.ToothFall);
        tooth.groundHit = Speak(Sounds.ToothLand);
        tooth.playerHit = Speak(Sounds.Of("ToothHit"));
        return tooth;

        ToothVoice Speak(AudioClip[] takes)
        {
            var voice = (ToothVoice)thing.Voice<ToothVoice>(takes).audioSource!;
            voice.takesTurns = takes == Sounds.ToothFall;
            // The sound of a landing is detached from the tooth, so that it plays to its end after the tooth has disappeared.
            voice.disconnectAudioSource = !voice.takesTurns;
            return voice;
        }
    }

    private static SplinteringTooth MakePieces(FallingToothDisappearParticle gone)
    {
        var thing = new SceneObject("ToothPieces") { Layer = GameLayers.Agent };
        var skin = new Material("Level/Paper") { Name = "ToothPiece" };
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5f);
            var piece = thing.Below($"Piece{i + 1}", new Vector3(sin * 0.16f, 0.25f + 0.1f * (i % 2), cos * 0.16f));
            piece.Layer = GameLayers.Agent;
            piece.Add<MeshFilter>().SharedMesh = new Card { Fineness = 1f }.Paint(i % 3 == 0 ? Root : Ivory)
                .Cone(4, 0.16f, 0.05f, -0.12f, 0.14f, i * 20f).Fold("ToothPiece");
            piece.Add<MeshRenderer>().SharedMaterial = skin;
            piece.Add<RigidBody>().IsKinematic = false;
            // The collider is a trigger, so that the pieces of the tooth pass through everything.
            var hull = piece.Add<SphereCollider>();
            (hull.Radius, hull.IsTrigger) = (0.1f, true);
        }

        var pieces = thing.Add<SplinteringTooth>();
        pieces.forceY = 260f;
        pieces.timeToDespawn = 0.9f;
        pieces.disappearParticleTemplate = gone;
        return pieces;
    }

    private static T Burst<T>(string name, int count) where T : FallingToothParticle
    {
        var thing = new SceneObject("Tooth" + name);
        var crumbs = new SceneObject("Crumbs").Add<ParticleSystem>();
        crumbs.Transform.SetParent(thing.Transform);
        crumbs.Transform.LocalRotation = Quaternion.Euler(-90f, 0f, 0f);
        crumbs.Loop = false;
        crumbs.Duration = 0.7f;
        crumbs.MaxParticles = count;
        crumbs.EmissionRate = 0f;
        crumbs.PlayOnCreation = false;
        crumbs.Bursts = [new ParticleBurst(0f, count)];
        crumbs.Shape = ParticleShape.Cone(60f, 0.2f);
        crumbs.StartLifetime = new ParticleNumber(0.4f, 0.7f);
        crumbs.StartSpeed = new ParticleNumber(0.8f, 2.6f);
        crumbs.StartSize = new ParticleNumber(0.08f, 0.22f);
        crumbs.StartRotation = new ParticleNumber(0f, 360f);
        crumbs.Gravity = 0.8f;
        crumbs.StartColor = new ParticleColor(Ivory, Root);
        crumbs.Renderer.SharedMaterial = CutPaper.Material("ToothCrumb",
            static (x, y) => MathF.Min(0.7f - MathF.Abs(x + 0.2f * y), 0.6f - MathF.Abs(y)));
        return thing.Add<T>();
    }

    private static FallingToothImpactCrack MakeCrack()
    {
        var thing = new SceneObject("ToothCrack");
        var eye = thing.Below("Eye", Vector3.Up).Add<Projector>();
        eye.Transform.LocalRotation = Quaternion.Euler(90f, 0f, 0f);
        eye.OrthographicSize = 0.8f;
        eye.Far = MarkReach;
        eye.IgnoredLayers = 1 << GameLayers.Agent | 1 << GameLayers.Player;
        var crack = thing.Add<FallingToothImpactCrack>();
        (crack.timeToDespawn, crack.crackFadeSpeed) = (3f, 0.5f);
        crack.impactCracks = [Decal("ToothCrack1", new Color(0.16f, 0.10f, 0.24f, 0.5f), Star(5)),
            Decal("ToothCrack2", new Color(0.16f, 0.10f, 0.24f, 0.5f), Star(7))];
        eye.Material = crack.impactCracks[0];
        return crack;
    }

    /// <param name="inside">Function of the distance from the centre (0 to 1) and the angle. Its result is above 0 inside the
    /// shape.</param>
    internal static Material Decal(string name, Color color, Func<float, float, float> inside) =>
        Decal(name, color, (away, angle) => Color.White with { a = Math.Clamp(inside(away, angle) * 24f, 0f, 1f) });

    private static Material Decal(string name, Color color, Func<float, float, Color> look)
    {
        const int size = 96;
        var shape = new Texture2D(size, size) { Name = name, Wrap = TextureWrap.Clamp };
        for (var y = 0; y < size; y++)
        {
            for (var x = 0; x < size; x++)
            {
                Vector2 at = new((x + 0.5f) / size * 2f - 1f, (y + 0.5f) / size * 2f - 1f);
                shape.SetPixel(x, y, look(at.Length, MathF.Atan2(at.y, at.x)));
            }
        }

        var decal = new Material("Level/Decal") { Name = name, Color = color };
        decal.SetTexture("_ShadowTex", shape);
        return decal;
    }

    /// <summary>
    /// Returns the colour of the landing mark at a distance and angle from its centre. The mark is partly transparent, because an opaque
    /// one would look like a hole in the floor.
    /// </summary>
    private static Color Mark(float away, float angle)
    {
        var inside = 0.82f + 0.06f * MathF.Sin(angle * 11f) + 0.05f * MathF.Sin(angle * 17f + 1f) - away;
        var rim = Math.Clamp((0.15f - inside) * 24f, 0f, 1f);
        return Color.Lerp(Shade, Rim, rim) with
        {
            a = Math.Clamp(inside * 24f, 0f, 1f) * (0.26f + 0.64f * rim),
        };
    }

    private static Func<float, float, float> Star(int rays) => (away, angle) =>
        0.06f * (1f - away / 0.95f) - MathF.Abs(MathF.Sin((angle + 0.1f * MathF.Sin(away * 20f)) * rays / 2f)) * away * 0.5f / rays * 2f +
            (away < 0.12f ? 0.1f : 0f);
}
