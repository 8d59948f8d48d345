using System;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>
/// Adds the components and sounds that turn the knight's figure into the player's hero. Contains all values for his movement and controls.
/// </summary>
internal static class Knight
{
    public static void Enliven(Figure hero)
    {
        var thing = hero.Object;
        var body = thing.Add<CharacterController>();
        body.Center = new Vector3(0f, HeroMeasures.Height / 2f, 0f);
        body.Height = HeroMeasures.Height;
        body.Radius = HeroMeasures.Radius;
        body.SkinWidth = HeroMeasures.SkinWidth;
        // The animator isn't saved, so that the hero always stands after a save has been loaded.
        var animator = thing.Add<ControlledAnimator>();
        (animator.animator, animator.Identifier) = (hero.Animator, (short)Identifier.Ignore);

        Move(hero);
        Live(hero);
        Show(hero);
        KnightFight.Arm(hero);
        OpenBag(thing);
        thing.Below("Developer", default).Add<DeveloperCheats>();
        var interact = thing.Add<PlayerInteract>();
        interact.interactVibration = Rumbles.Touch;
        interact.errorSpeech = interact.errorScrapbookSpeech = Speech(thing, "Not here", "HeroNo");
        thing.Add<PlayerAutoMove>();
        thing.Add<PlayerOrders>();
        thing.Add<PlayerAnimationWalk>().rootTransform = thing.Transform;
    }

    /// <summary>
    /// Adds the inventory. While it is open, the game is paused, the screen turns grey, and only the sounds of the item wheel are audible.
    /// </summary>
    private static void OpenBag(SceneObject thing)
    {
        var bag = thing.Add<PlayerInventory>();
        var grey = Cover(thing, "Bag", ImageEffectType.InventoryGreyscale);
        var dark = grey.Object.Add<ImageEffectInterpolatee>();
        dark.imageEffect = ImageEffectType.Vignette;
        grey.interpolateeBehaviours = [.. grey.interpolateeBehaviours, dark];
        grey.durationIn = 0.15f;
        grey.durationOut = 0.2f;
        grey.timeMode = AnimatorUpdateMode.Unscaled;
        bag.imageEffectsInterpolator = grey;

        (bag.openInventoryIdleSnapshotState, bag.openInventoryActionSnapshotState) = Moods.Add(thing, Moment.Still, priority: 20f);
        bag.openSound = thing.Speaker("Bag opens", Sounds.Of("WheelOpen"), Mixing.Signs);
        bag.selectSound = thing.Speaker("Bag closes", Sounds.MenuBack, Mixing.Signs);
        bag.moveSound = thing.Speaker("Bag turns", Sounds.Of("WheelMove"), Mixing.Signs);
        bag.reachedEndSound = thing.Speaker("Bag ends", Sounds.Of("WheelEnd"), Mixing.Signs);
        bag.ambienceLoopSound = thing.Speaker("Bag is open", Sounds.Of("MenuLoop"), Mixing.Signs);
        bag.ambienceLoopSound.Loop = true;
        foreach (var sound in (ControlledAudioSource[])[bag.openSound, bag.selectSound, bag.moveSound, bag.reachedEndSound,
            bag.ambienceLoopSound])
            sound.ignoreListenerPauseOnStart = true;
    }

    /// <summary>Creates an image effect that can be faded in and out.</summary>
    private static TInterpolator Cover(SceneObject thing, string name, ImageEffectType effect)
    {
        var place = new SceneObject(name);
        place.Transform.SetParent(thing.Transform, keepWorldPlacement: false);
        var cover = place.Add<ImageEffectInterpolatee>();
        cover.imageEffect = effect;
        var fade = place.Add<TInterpolator>();
        fade.interpolateeBehaviours = [cover];
        return fade;
    }

    private static void Move(Figure hero)
    {
        var thing = hero.Object;
        var movement = thing.Add<PlayerMovement>();
        (movement.stationaryTurnSpeed, movement.movingTurnSpeed) = (720f, 1440f);
        movement.feet = [hero.Point("LeftFoot"), hero.Point("RightFoot")];
        // Ground materials with the same footstep sound share an audio source.
        movement.footstepSounds = [.. Enum.GetValues<SubstanceType>().GroupBy(Sounds.StepOn).SelectMany(alike =>
        {
            var steps = thing.Speaker($"Steps on {alike.First()}", alike.Key, Mixing.Steps);
            return alike.Select(ground => new EnumSoundCollection { substanceType = ground, audioSource = steps });
        })];

        var jump = thing.Add<PlayerJump>();
        (jump.jumpAudioSource, jump.landAudioSource) = (thing.Speaker("Jump", Sounds.HeroJump), thing.Speaker("Land", Sounds.HeroLand));
        jump.landParticlesTemplate = Bursts.Dust;
        jump.dodgeTrailTemplate = Bursts.Trail;
        jump.trailParent = hero.Point("TrailPoint");
        thing.Add<PlayerKnockBack>();
        thing.Add<PlayerSlide>();

        var dodge = thing.Add<PlayerDodgePrediction>();
        var (duration, x, y, z) = Hero.DodgePath;
        dodge.animator = hero.Animator;
        dodge.stateHash = NameHash.Of("Dodge");
        dodge.curve = new PlayerDodgePrediction.DodgePositionCurve(duration, x, y, z);
    }

    private static void Live(Figure hero)
    {
        var thing = hero.Object;
        var health = thing.Add<PlayerHealth>();
        health.baseMaxHealth = 4;
        health.XPNeededAtLevel = [4, 6, 12, 14, 14, 16, 26, 30, 34];
        health.hitGraceDuration = 1f;
        (health.delayBeforeRegenerating, health.delayBetweenHeartRegen) = (6f, 3f);
        health.ignoredDamageWhenDodging = ~DamageType.Darkness;
        health.deathDelay = 1.5f;
        health.gettingHitShake = Shakes.Hit;
        // The red vignette appears immediately and fades slowly.
        health.takeDamage = Cover(thing, "Hurt", ImageEffectType.Vignette);
        health.takeDamage.Get<ImageEffectInterpolatee>()!.vignetteHurt = true;
        health.takeDamage.durationIn = 0.6f;
        health.takeDamage.interpolationIn = new ExtendedCurve(
            new Curve(new CurveKey(0f, 0f), new CurveKey(0.12f, 1f), new CurveKey(1f, 0f)),
            QuenbyCore.Utility.ExtendedCurve.AnimationCurveSettings.StretchTime);
        health.playerDieSmokeTemplate = Bursts.Farewell;
        (health.hurtVoices, health.deathVoices) = (thing.Speaker("Hurt", Sounds.HeroHurt, Mixing.Voice),
            thing.Speaker("Death", Sounds.HeroDeath, Mixing.Voice));
        // The game is paused before this sound has ended, so the sound ignores the pause.
        health.deathVoices.ignoreListenerPauseOnStart = true;
        new Signal(health.onXPPickup).Then(thing.Sign("OrbTake"));
        health.invulnVoices = Speech(thing, "Safe", "HeroSafe");
        health.coughVoice = thing.Speaker("Cough", Sounds.HeroCough, Mixing.Voice);
        health.firstCoughVoice = Speech(thing, "Shakes his head", "HeroNo");
    }

    /// <summary>
    /// Creates an audio source for speech that also moves the hero's head and hands. Mere cries use an ordinary audio source.
    /// </summary>
    private static SubtitledAudioSource Speech(SceneObject hero, string name, string sound)
    {
        var speaker = hero.Speaker<SubtitledAudioSource>(name, Sounds.Of(sound), Mixing.Voice);
        speaker.actorOwner = SubtitledAudioSource.ActorOwner.Player;
        return speaker;
    }

    private static void Show(Figure hero)
    {
        var thing = hero.Object;
        var appearance = thing.Add<PlayerAppearance>();
        appearance.targetRenderer = hero.Skin;
        appearance.stages = Hero.Dresses.ToArray();
        appearance.glow = Glow(hero);
        appearance.orbPickupPaths = Orbs.PathsTo(thing);

        var flash = thing.Add<PlayerFlash>();
        (flash.renderers, flash.flashLength) = ([hero.Skin], 0.15f);
        var talk = thing.Add<PlayerTalk>();
        (talk.armPower, talk.headPower) = (0.8f, 1f);
        var idle = thing.Add<PlayerIdleAnimations>();
        (idle.idleAnimationsSheathed, idle.idleAnimationsUnsheathed) = ([0, 1], [0, 2]);

        var vibration = thing.Add<PlayerVibration>();
        (vibration.finalAttackVibration, vibration.finalAttackVibrationDuration) = (Rumbles.LastBlow, 0.3f);
        (vibration.spinAttackVibration, vibration.spinAttackVibrationDuration) = (Rumbles.Spin, 0.3f);
        (vibration.dodgeVibration, vibration.dodgeVibrationDuration) = (Rumbles.Dart, 0.1f);
        (vibration.hurtVibration, vibration.hurtVibrationDuration) = (Rumbles.Hurt, 0.25f);
        (vibration.deathVibration, vibration.deathVibrationDuration) = (Rumbles.Hurt, 0.6f);
        vibration.chargeVibration = Rumbles.Charge;
    }

    private static PlayerGlow Glow(Figure hero)
    {
        var place = new SceneObject("Glow");
        place.Transform.SetParent(hero.Object.Transform, keepWorldPlacement: false);
        var light = place.Add<MaterialFloatInterpolatee>();
        light.renderer = hero.Skin;
        light.toModify = "_GlowAmt";
        light.destinationValue = 0.7f;
        var fade = place.Add<TInterpolator>();
        fade.durationIn = 0.08f;
        fade.durationOut = 0.6f;
        fade.interpolateeBehaviours = [light];
        var glow = place.Add<PlayerGlow>();
        glow.interpolator = fade;
        glow.glowInterpolatee = light;
        glow.baseGlowStages = [0f, 0.06f, 0.12f];
        return glow;
    }
}
