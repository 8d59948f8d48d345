using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds the hero's sword: its attacks, sounds and effects.</summary>
internal static class KnightFight
{
    public static void Arm(Figure hero)
    {
        var fight = hero.Object.Add<PlayerFight>();
        Strike(hero, fight);
        Sound(hero.Object, fight);

        var sword = hero.Object.Add<SwordController>();
        (sword.sword, sword.playerFight) = (hero.Point("Sword").Object, fight);
        (sword.unsheathedPoint, sword.sheathedPoint) = (hero.Point("HandPoint").Object, hero.Point("BackPoint").Object);
        (sword.drawSound, sword.sheathSound) = (hero.Object.Speaker("Draws", Sounds.Of("SwordDraw")),
            hero.Object.Speaker("Sheathes", Sounds.Of("SwordSheathe")));
        Impact(hero.Object);
        Draw(hero);
    }

    /// <summary>
    /// Adds the arcs that the blade leaves in the air. They rotate with the hero's hips, and start when the blade swings forwards.
    /// </summary>
    private static void Draw(Figure hero)
    {
        var arcs = hero.Object.Add<AttackTrails>();
        arcs.trailTemplate = Bursts.Arc;
        arcs.trailParent = hero.Point("Hips");
        arcs.trailOffset = new Vector3(0f, 0.12f, 0f);
        arcs.trailValues =
        [
            Arc("From the right", 0.06f, 0.14f, new Vector3(4f, 0f, 8f)),
            Arc("From the left", 0.06f, 0.14f, new Vector3(4f, 0f, 172f)),
            Arc("From above", 0.17f, 0.1f, new Vector3(-38f, 0f, 90f)),
            Arc("All around", 0.05f, 0.3f, new Vector3(0f, -20f, 0f)),
        ];

        var streams = hero.Object.Add<DodgeTrailCreator>();
        (streams.dodgeTrailTemplate, streams.trailParent) = (Bursts.Trail, hero.Point("TrailPoint"));
        var blade = hero.Object.Add<BladeStreams>();
        (blade.template, blade.edge) = (Bursts.BladeTrail, hero.Point("Sword").Object.Below("Edge", Vector3.Up * 0.75f).Transform);
    }

    private static AttackTrailValues Arc(string name, float begins, float lasts, Vector3 rotation) => new()
    {
        name = name, animOffset = begins, animLength = lasts, detachTime = 1f, rotation = rotation,
        length = new Curve(new CurveKey(0f, 0.7f), new CurveKey(0.35f, 1f), new CurveKey(1f, 0.25f)),
        alpha = new Curve(new CurveKey(0f, 0.95f), new CurveKey(0.5f, 0.8f), new CurveKey(1f, 0f)),
    };

    private static void Strike(Figure hero, PlayerFight fight)
    {
        var times = Hero.SwingTimes;
        fight.attack01Time = times[0];
        fight.attack02Time = times[1];
        fight.attack03Time = times[2];
        fight.attack04Time = times[3];
        (fight.sweepPointLeft, fight.sweepPointRight) = (-60, 60);
        (fight.attackOrigin, fight.weaponMask) = (hero.Point("AttackOrigin"), Layers.Usual & ~(1 << GameLayers.Player));
        (fight.weaponLengthNormalAttack, fight.weaponLengthSpecialAttack) = (2.2f, 2.6f);
        fight.damage = 1;
        fight.thirdAttackDamage = 2;
        fight.specialDamage = 3;
        fight.autoAimDotThreshold = new Vector2(-0.999f, 0.75f);
        fight.dodgeRotationSpeed = 5400f;
        fight.dodgeCooldown = 0f;
        fight.queuePossibleNormalizedTime = 0.05f;
        fight.holdUntilChargeTime = 0.45f;
        fight.chargeUpDuration = 1.1f;
        fight.chargeUpThreshold = 0.95f;
        // Slows the game down for a moment when a strong attack hits, to make the hit feel heavier.
        (fight.timeScaleFinalAttack, fight.lengthOfFinalAttackTimeScale) = (0.05f, 0.1f);
        (fight.timeScaleChargeAttack, fight.lengthOfChargeAttackTimeScale) = (0.05f, 0.07f);
        fight.shakeEffect = Shakes.Spin;
    }

    private static void Sound(SceneObject hero, PlayerFight fight)
    {
        fight.lightSwingSounds = hero.Speaker("Swing", Sounds.SwordSwing);
        fight.hardSwingSounds = hero.Speaker("Hard swing", Sounds.Of("SwingHard"));
        fight.specialAttackSwingSounds = hero.Speaker("Spin", Sounds.SwordSpin);
        fight.specialAttackChargeReadySound = hero.Speaker("Charged", Sounds.SwordReady);
        fight.specialAttackChargeSounds = hero.LoopingSpeaker("Charge", Sounds.Of("SwordCharge"));
        fight.dodgeVoices = hero.Speaker("Effort", Sounds.HeroEffort, Mixing.Voice);
        fight.dodgeEffects = hero.Speaker("Dart", Sounds.HeroDodge);
    }

    private static void Impact(SceneObject hero)
    {
        var strike = hero.Add<PlayerStrikeEffect>();
        strike.hitIndicatorTemplates = Bursts.Marks;
        strike.vibration = Rumbles.Blow;
        strike.vibrationDuration = 0.09f;
        strike.smallScreenShake = Shakes.Small;

        strike.hitSpark = Bursts.Spark;
        strike.hitIndicatorParticleSystem = Bursts.Ring;
        strike.redSparksParticleSystem = Bursts.HotSparks;
        strike.dustParticleSystem = Bursts.Dust;
        strike.flowerSmokeParticleSystem = Bursts.Pollen;
        strike.musicNotesParticleSystem = Bursts.Notes;
        strike.BrownSplintersParticleSystem = Bursts.SplintersOf("Brown");
        strike.DarkBlueSplintersParticleSystem = Bursts.SplintersOf("DarkBlue");
        strike.YellowSplintersParticleSystem = Bursts.SplintersOf("Yellow");
        strike.blueSplinterParticleSystem = Bursts.SplintersOf("Blue");
        strike.TurquoiseSplintersParticleSystem = Bursts.SplintersOf("Turquoise");
        strike.BeigeSplintersParticleSystem = Bursts.SplintersOf("Beige");
        strike.OrangeSplintersParticleSystem = Bursts.SplintersOf("Orange");
        strike.GreySplintersParticleSystem = Bursts.SplintersOf("Grey");
        strike.WebSplintersParticleSystem = Bursts.SplintersOf("Web");
        strike.TealSplintersParticleSystem = Bursts.SplintersOf("Teal");
        strike.greenDropsParticleSystem = Bursts.DropsOf("Green");
        strike.lilacDropsParticleSystem = Bursts.DropsOf("Lilac");
        strike.OlivGreenDropsParticleSystem = Bursts.DropsOf("Olive");
        strike.redDropsParticleSystem = Bursts.DropsOf("Red");

        ControlledAudioSource Hits(string what) => hero.Speaker($"Hits {what}", Sounds.Of($"Hit{what}"));
        strike.cardboardAudio = Hits("Card");
        strike.woodAudio = Hits("Wood");
        strike.treeAudio = Hits("Tree");
        strike.stoneAudio = Hits("Stone");
        strike.tinAudio = Hits("Tin");
        strike.plasticAudio = Hits("Toy");
        strike.organicAudio = Hits("Soft");
        strike.mushroomAudio = Hits("Mushroom");
        strike.flowerAudio = Hits("Flower");
        strike.webAudio = Hits("Web");
        (strike.trumpetAudio, strike.ukuleleAudio) = (Hits("Trumpet"), Hits("Ukulele"));
        (strike.smallTreeAudio, strike.metalAudio) = (strike.treeAudio, hero.Speaker("Clangs", Sounds.SwordClang));
    }
}
