using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>
/// Creates the game's characters with their colliders, as templates in the bundle "characters". Some enemies are hidden above or below the
/// stage until their components become active.
/// </summary>
public static class Cast
{
    public static void Add(Workshop workshop)
    {
        var bundle = workshop.Keep("characters");
        bundle.AddTemplate("Characters/Hero", static () => Hero().Object);
        bundle.AddTemplate("Characters/Spider", static () => Spider().Object);
        bundle.AddTemplate("Characters/Rat", static () => Rat().Object);
        bundle.AddTemplate("Characters/Tentacle", static () => Tentacle().Object);
        bundle.AddTemplate("Characters/Boss", static () => Boss().Object);
        bundle.AddTemplate("Characters/Companion", static () => Companion());
        FoeKit.Add(bundle);
        FoeEffects.Add(bundle);
        bundle.AddTemplate("Characters/Burrower", static () => Rats.Make("Rat"));
        Spiders.Add(bundle);
        Tentacles.Add(bundle);
        Bombs.Add(bundle, Tentacles.Sprout);
        Teeth.Add(bundle);
        DarkWaves.Add(bundle);
        Gases.Add(bundle);
        Toads.Add(bundle);
    }

    /// <summary>Creates the hero. His navigation agent only finds paths; it doesn't move him.</summary>
    public static Figure Hero()
    {
        var hero = Content.Hero.Build();
        hero.Object.Tag = PlayerManager.PLAYER_TAG;
        Stand(hero, GameLayers.Player, shadow: 0.62f);
        Walk(hero, HeroMeasures.Clearance);
        Knight.Enliven(hero);
        hero.Object.Add<GrassPlayerPos>();
        // Developers can teleport the hero with the mouse.
        hero.Object.Add<DebugTeleportable>();
        return hero;
    }

    /// <summary>Creates the companion, a small flying lamp. It finds the hero automatically.</summary>
    public static SceneObject Companion() => LittleLamp.Make();

    public static Figure Spider()
    {
        var spider = Foes.Spider();
        Stand(spider, GameLayers.Agent, shadow: 0.75f);
        var body = spider.Object.Add<CapsuleCollider>();
        body.Center = new Vector3(0f, 0.35f, 0f);
        body.Height = 1.1f;
        body.Radius = 0.32f;
        body.Direction = 2;
        Walk(spider, 0.45f);
        spider.Object.Add<NavigationObstacle>().Radius = 0.45f;
        spider.Object.Add<SpiderWebHandle>().webBones = [spider.Point("Tail"), spider.Point("TailTip")];
        return spider;
    }

    /// <summary>Creates a rat that looks out of the ground. It doesn't walk, so it has no navigation agent.</summary>
    public static Figure Rat()
    {
        var rat = Foes.Rat();
        Stand(rat, GameLayers.Agent);
        var body = rat.Object.Add<CapsuleCollider>();
        body.Center = new Vector3(0f, 0.55f, 0f);
        body.Height = 1.2f;
        body.Radius = 0.42f;
        return rat;
    }

    public static Figure Tentacle()
    {
        var tentacle = Foes.Tentacle();
        Stand(tentacle, GameLayers.Agent);
        var root = tentacle.Object.Add<CapsuleCollider>();
        root.Center = new Vector3(0f, 0.8f, 0f);
        root.Height = 1.6f;
        root.Radius = 0.35f;
        // The tentacle can only be hit at its bud, so the collider is attached to the bud.
        var bud = tentacle.Point("Head").Object;
        bud.Layer = GameLayers.Agent;
        bud.Add<SphereCollider>().Radius = 0.45f;
        bud.Add<RatacleColliderPropagator>();
        return tentacle;
    }

    public static Figure Boss()
    {
        var boss = Foes.Boss();
        Stand(boss, GameLayers.Agent, shadow: 1.7f);
        var body = boss.Object.Add<SphereCollider>();
        (body.Center, body.Radius) = (new Vector3(0f, 1f, 0f), 1.1f);
        return boss;
    }

    /// <summary>Sets the layer of a figure, and adds a shadow of the given size unless it is 0.</summary>
    private static void Stand(Figure figure, int layer, float shadow = 0f)
    {
        figure.Object.Layer = figure.Skin.Object.Layer = layer;
        if (shadow > 0f) Shade(figure.Object, shadow);
    }

    /// <summary>Adds a soft round shadow below an object. The shadow falls on everything except objects on the same layer.</summary>
    internal static Projector Shade(SceneObject thing, float size)
    {
        var cast = new SceneObject("Shadow").Add<Projector>();
        cast.Transform.SetParent(thing.Transform, keepWorldPlacement: false);
        (cast.Transform.LocalPosition, cast.Transform.LocalRotation) = (new Vector3(0f, 1f, 0f), Quaternion.Euler(90f, 0f, 0f));
        cast.Material = new Material("Level/Shadow") { Name = "Shadow" };
        cast.OrthographicSize = size;
        cast.Far = 1.5f;
        cast.IgnoredLayers = 1 << thing.Layer;
        return cast;
    }

    private static void Walk(Figure figure, float radius)
    {
        var agent = figure.Object.Add<NavigationAgent>();
        agent.MovesObject = false;
        agent.TurnsObject = false;
        agent.Radius = radius;
    }
}
