using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>
/// Creates the three kinds of spiders that descend from the ceiling: apprentices, dancers, and spitters, which keep their distance.
/// </summary>
public static class Spiders
{
    private const float Radius = 0.32f;

    public static Spider Apprentice { get; private set; } = null!;
    public static Spider Dancer { get; private set; } = null!;
    public static Spider Spitter { get; private set; } = null!;

    /// <summary>Adds the manager that spreads the spiders around the hero and lets them attack one after another.</summary>
    internal static void AddLeader()
    {
        var leader = new SceneObject(nameof(SpiderManager)).Add<SpiderManager>();
        leader.attackDelay = 1f;
        leader.flankTargetUpdateDelay = 0.3f;
        leader.goalRandomRange = 2f;
    }

    internal static void Add(BundlePlan bundle)
    {
        var burst = bundle.AddTemplate("Characters/SpiderBurst", static () => Effects.OneShot(Effects.Scraps()));
        var spit = bundle.AddTemplate("Characters/SpiderSpit", static () => MakeSpit());
        Apprentice = bundle.AddTemplate("Characters/Apprentice", () => Learning(burst));
        Dancer = bundle.AddTemplate("Characters/Dancer", () => Dancing(burst));
        Spitter = bundle.AddTemplate("Characters/Spitter", () => Spitting(burst, spit));
    }

    private static Spider Leaping(OneShotParticles burst, int health, int orbs)
    {
        var spider = Make(burst, health, orbs);
        spider.attackMode = Spider.AttackMode.Jump;
        spider.attackDistance = 7f;
        spider.attackHeight = 1.2f;
        spider.jumpDamage = 1;
        // These offsets start the jump early enough that the spider lands on a beat of the music.
        (spider.smallJumpOffset, spider.spiderPreJumpOffset) = (-0.39f, -0.667f);
        return spider;
    }

    /// <summary>
    /// Creates an apprentice, the player's first enemy. It prepares its jump one beat longer than other spiders, with raised fangs, so that
    /// the player sees the attack in time.
    /// </summary>
    private static Spider Learning(OneShotParticles burst)
    {
        var spider = Leaping(burst, health: 2, orbs: 1);
        // The apprentice waits longer before its jump than other spiders, so that it jumps one beat later.
        spider.spiderPreJumpDelay = 1.4f;
        return spider;
    }

    /// <summary>
    /// Creates a dancer. Each hit interrupts its dance and throws it back far enough to give a second dancer time to attack.
    /// </summary>
    private static Spider Dancing(OneShotParticles burst)
    {
        var spider = Leaping(burst, health: 5, orbs: 4);
        spider.knockbackDistance = 3.5f;
        // Dancers step into the way of a running hero.
        spider.canBlock = true;
        // Dancers fight at night among shadows that look like spiders. Brighter card with broad pale edges makes them stand out.
        var skin = spider.GetInChildren<SkinnedRenderer>()!;
        var card = skin.SharedMaterial = new Material(skin.SharedMaterial!) { Name = "Dancer", Color = new Color(1.9f, 1.4f, 1.9f) };
        card.SetFloat("_EdgeLight", 2.6f);
        return spider;
    }

    private static Spider Spitting(OneShotParticles burst, GenericProjectile spit)
    {
        var spider = Make(burst, health: 3, orbs: 2);
        spider.attackMode = Spider.AttackMode.Spit;
        spider.attackDistance = 7f;
        spider.attackHeight = 1f;
        spider.projectileTemplate = spit;
        spider.projectileAmount = 3;
        spider.delayBetweenProjectiles = 0.36f;
        spider.smallJumpOffset = -0.37f;
        // Shots are aimed ahead of a running hero, so he has to change his direction to avoid them.
        spider.canPredict = true;
        // Position of the spider's tail when it rears up to shoot.
        var muzzle = spider.Object.Below("Muzzle", new Vector3(0f, 0.45f, 0.3f));
        (spider.projectileFiringPoint, spider.spitFireParticles) = (muzzle.Transform, Sparks(muzzle));
        spider.attackAudioClip = spider.Object.Voice(Sounds.SpiderSpit);
        Rattle(spider.Object);
        return spider;
    }

    /// <summary>Plays a rattle when the spider rears up, to announce the attack even if the spider is out of sight.</summary>
    private static void Rattle(SceneObject thing)
    {
        thing.Add<AnimationEventHandler>();
        var rears = thing.AddManaged<AnimationEventRelay>();
        (rears.targetTransform, rears.targetAnimationEventString) = (thing.Transform, SpiderMoves.Rears);
        var speaker = thing.Voice(Sounds.Of("SpiderRear")).audioSource!;
        var player = speaker.Object.AddManaged<AudioSourcePingable>();
        player.controlledAudioSource = speaker;
        new Signal(rears.activations).Then(Order.Switch(player, true));
    }

    /// <summary>Creates the scraps of web that fly off with each shot.</summary>
    private static ControlledParticleSystem Sparks(SceneObject muzzle)
    {
        var flies = muzzle.AddManaged<ControlledParticleSystem>();
        var scraps = flies.particleSystem = muzzle.Below("Sparks").Add<ParticleSystem>();
        scraps.Loop = false;
        scraps.Duration = 0.2f;
        scraps.EmissionRate = 0f;
        scraps.PlayOnCreation = false;
        scraps.Bursts = [new ParticleBurst(0f, 9)];
        scraps.MaxParticles = 27;
        scraps.Shape = ParticleShape.Cone(34f, 0.06f);
        scraps.Space = ParticleSpace.World;
        scraps.StartLifetime = new ParticleNumber(0.25f, 0.45f);
        scraps.StartSpeed = new ParticleNumber(2f, 4.5f);
        scraps.StartSize = new ParticleNumber(0.16f, 0.3f);
        (scraps.StartRotation, scraps.Gravity) = (new ParticleNumber(0f, 360f), 0.6f);
        scraps.StartColor = new ParticleColor(Color.White, new Color(0.80f, 0.80f, 0.92f));
        scraps.Renderer.SharedMaterial = CutPaper.Material("SpitSpark", static (x, y) => 0.7f - MathF.Abs(x) * 2f - MathF.Abs(y));
        return flies;
    }

    private static Spider Make(OneShotParticles burst, int health, int orbs)
    {
        var figure = Foes.Spider();
        var thing = figure.Object;
        thing.Layer = figure.Skin.Object.Layer = GameLayers.Agent;
        var spider = thing.Add<Spider>();
        Embody(spider, figure, burst);
        spider.shadowInterpolator = Shade(thing);
        spider.healthbarCreator = thing.Wear(FoeKit.Bar, new Vector3(0f, 1.15f, 0f));

        spider.maxHealth = health;
        spider.aggroRange = 12f;
        spider.rotationSpeed = 420f;
        spider.opacityFadeDuration = 0.3f;
        spider.canAttack = true;
        spider.canBeKnockedBack = true;
        spider.knockbackDistance = 2f;
        spider.smallJumpCount = 2;
        spider.minJumpDistance = 0.4f;
        spider.maxJumpDistance = 1f;
        spider.extraSmallJumpHeight = 0.35f;
        spider.extraSmallJumpDuration = 0f;
        spider.smallJumpDelay = 0.1f;
        spider.spiderPreJumpDelay = 0.1f;
        spider.weakDuration = 3f;
        spider.weakFallbackDistance = 3.5f;
        spider.weakFallbackHeight = 1.4f;
        spider.weakFallbackDuration = 0.6f;
        (spider.vulnerableDuration, spider.hiddenDuration) = (1.5f, 2f);
        spider.strikeEffectsVulnerable2 = FoeKit.Strike(StrikeEffect2.ParticleWebSplinters, StrikeEffect2.SoundHitWeb);
        spider.strikeEffectsInvulnerable2 = FoeKit.Bounce();

        spider.deathOrbSpawner = thing.Spill(orbs);
        Stream(figure);
        var stars = thing.Below("Stars", new Vector3(0f, 0.88f, 0f));
        stars.Add<Rotater>().rotate = new Vector3(0f, 6f, 0f);
        DizzyStars.Add(stars, thing, spider.controlledAnimator, "Weak", count: 3, radius: 0.45f);

        spider.descendAudioClip = thing.Voice(Sounds.SpiderDescend);
        spider.smallJumpAudioClip = thing.Voice(Sounds.SpiderHop);
        spider.attackJumpLandAudioClip = thing.Voice(Sounds.SpiderLand);
        spider.attackAudioClip = thing.Voice(Sounds.SpiderAttack);
        (spider.getHitAudioClip, spider.getHitInAirAudioClip) = (thing.Voice(Sounds.SpiderHurt), thing.Cry("SpiderHitAir"));
        (spider.hitPlayerAudioClip, spider.flyToDeathAudioClip) = (thing.Cry("SpiderBite"), thing.Cry("SpiderFlight"));
        spider.explodeAudioClip = thing.Voice(Sounds.SpiderBurst);
        return spider;
    }

    /// <summary>Adds a trail behind the jumping spider, so that the player sees where the attack came from.</summary>
    private static void Stream(Figure figure)
    {
        var body = figure.Point("Body").Object;
        var stream = figure.Object.Add<AnimationTrailCreator>();
        stream.animator = figure.Animator;
        stream.animatorState = "AttackJump";
        stream.fadeOutDuration = 0.2f;
        stream.pivot = body.Below("Left", new Vector3(-0.28f, 0.1f, 0f)).Transform;
        stream.end = body.Below("Right", new Vector3(0.28f, 0.1f, 0f)).Transform;
        stream.animationTrailTemplate = Bursts.Swish!;
    }

    /// <summary>Adds the colliders for walking and flying, and the sphere that pushes the hero away from the spider.</summary>
    private static void Embody(Spider spider, Figure figure, OneShotParticles burst)
    {
        var thing = figure.Object;
        var body = thing.Add<RigidBody>();
        var walking = thing.Add<CapsuleCollider>();
        walking.Center = new Vector3(0f, 0.4f, 0f);
        walking.Height = 0.8f;
        walking.Radius = Radius;
        var flying = thing.Add<SphereCollider>();
        (flying.Center, flying.Radius) = (new Vector3(0f, 0.55f, 0f), 0.4f);

        var animator = thing.AddManaged<ControlledAnimator>();
        animator.animator = figure.Animator;
        var mover = thing.AddManaged<ControlledTransform>();
        (mover.rigidbody, mover.allowRigidbodyInterpolation) = (body, true);
        var agent = thing.Add<NavigationAgent>();
        agent.MovesObject = false;
        agent.TurnsObject = false;
        agent.Radius = 0.45f;
        agent.Enabled = false;
        var obstacle = thing.Add<NavigationObstacle>();
        (obstacle.Radius, obstacle.Enabled) = (0f, false);

        var collider = thing.Add<SpiderCollider>();
        collider.rigidbody = body;
        collider.agentCollider = walking;
        collider.projectileCollider = flying;
        var push = thing.Below("PushBack");
        push.Layer = GameLayers.PlayerCollidable;
        collider.pushBack = push.AddManaged<PushSphere>();
        collider.pushBack.radius = 0.75f;
        collider.pushBack.power = 0.5f;
        collider.pushBack.gravityMode = PushZone.GravityMode.Push;

        var movement = thing.Add<SpiderMovement>();
        movement.controlledTransform = mover;
        movement.collider = collider;
        movement.agent = agent;
        movement.obstacle = obstacle;
        movement.minMoveSpeed = 1.6f;
        movement.maxMoveSpeed = 3.2f;
        movement.stepHeight = 0.5f;
        (movement.minTargetUpdateDelay, movement.maxTargetUpdateDelay) = (0.2f, 0.4f);
        (movement.obstacleRadiusExpansionSpeed, movement.minStandStillSqrDistance) = (2f, 0.00001f);
        var jump = thing.Add<SpiderJump>();
        (jump.movement, jump.collider) = (movement, collider);
        var end = thing.Add<SpiderFlyToDeath>();
        end.controlledTransform = mover;
        end.projectileCollider = flying;
        end.explosionParticlesTemplate = burst;
        end.jumpMoveSpeed = 9f;
        end.jumpFlatDistance = 5f;
        end.jumpHeight = 1.8f;
        var legs = thing.Add<SpiderAnimatorMovement>();
        (legs.animator, legs.agent) = (animator, agent);

        spider.collider = collider;
        spider.spiderJump = jump;
        spider.flyToDeath = end;
        spider.spiderMovement = movement;
        (spider.controlledAnimator, spider.controlledTransform) = (animator, mover);
    }

    /// <summary>Adds a shadow that grows while the spider descends.</summary>
    private static TInterpolator Shade(SceneObject thing)
    {
        var shadow = Cast.Shade(thing, 0.75f);
        // Range of the shadow in metres, large enough to reach the ground while the spider jumps.
        shadow.Far = 4f;
        var size = shadow.Object.Add<ProjectorSizeInterpolatee>();
        size.projector = shadow;
        var fade = shadow.Object.Add<TInterpolator>();
        fade.durationIn = 1.2f;
        fade.durationOut = 0.3f;
        fade.interpolateeBehaviours = [size];
        return fade;
    }

    /// <summary>Creates the spitter's projectile, a ball of web.</summary>
    private static GenericProjectile MakeSpit()
    {
        var pale = new Color(0.93f, 0.92f, 0.88f);
        var thing = new SceneObject("SpiderSpit") { Layer = GameLayers.Agent };
        var card = new Card { Fineness = 1f }.Paint(pale).Cone(6, 0.04f, 0.2f, -0.2f, -0.07f).Cone(6, 0.2f, 0.2f, -0.07f, 0.07f)
            .Cone(6, 0.2f, 0.04f, 0.07f, 0.2f);
        thing.Add<MeshFilter>().SharedMesh = card.Fold("SpiderSpit");
        thing.Add<MeshRenderer>().SharedMaterial = new Material("Level/Paper") { Name = "SpiderSpit" };
        thing.Add<RigidBody>();
        var body = thing.Add<SphereCollider>();
        (body.Radius, body.IsTrigger) = (0.16f, true);
        var projectile = thing.AddManaged<GenericProjectile>();
        projectile.collider = thing.Add<ColliderEvents>();
        // The layer of enemies is left out. Otherwise two spiders that stand in each other would only hit each other.
        projectile.hitMask = 1 << Layers.Default | 1 << GameLayers.Player;
        projectile.speed = 6f;
        projectile.lifeTime = 1.6f;
        projectile.damage = 1;
        projectile.onHitClip = thing.Cry("SpitSplat");
        projectile.onFlyClip = thing.Cry("SpitFly");
        projectile.onFlyDelay = 0.05f;
        return projectile;
    }
}
