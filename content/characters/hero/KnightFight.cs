using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The knight's sword, how it strikes, and what that sets off.</summary>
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
        Impact(hero.Object);
    }

    private static void Strike(Figure hero, PlayerFight fight)
    {
        var times = Hero.SwingTimes;
        (fight.attack01Time, fight.attack02Time, fight.attack03Time, fight.attack04Time) = (times[0], times[1], times[2], times[3]);
        (fight.sweepPointLeft, fight.sweepPointRight) = (-60, 60);
        (fight.attackOrigin, fight.weaponMask) = (hero.Point("AttackOrigin"), Layers.Usual & ~(1 << GameLayers.Player));
        (fight.weaponLengthNormalAttack, fight.weaponLengthSpecialAttack) = (2.2f, 2.6f);
        (fight.damage, fight.thirdAttackDamage, fight.specialDamage) = (1, 2, 3);
        fight.autoAimDotThreshold = new Vector2(-0.999f, 0.75f);
        (fight.dodgeRotationSpeed, fight.dodgeCooldown, fight.queuePossibleNormalizedTime) = (5400f, 0f, 0.05f);
        (fight.holdUntilChargeTime, fight.chargeUpDuration, fight.chargeUpThreshold) = (0.45f, 1.1f, 0.95f);
        // The picture stands for a moment while the blade is in whoever it meets.
        (fight.timeScaleFinalAttack, fight.lengthOfFinalAttackTimeScale) = (0.05f, 0.1f);
        (fight.timeScaleChargeAttack, fight.lengthOfChargeAttackTimeScale) = (0.05f, 0.07f);
        fight.shakeEffect = Shakes.Spin;
    }

    private static void Sound(SceneObject hero, PlayerFight fight)
    {
        fight.lightSwingSounds = hero.Speaker("Swing", Sounds.SwordSwing);
        fight.hardSwingSounds = hero.Speaker("Hard swing", Sounds.SwordSwing);
        fight.specialAttackSwingSounds = hero.Speaker("Spin", Sounds.SwordSpin);
        fight.specialAttackChargeReadySound = hero.Speaker("Charged", Sounds.SwordReady);
        fight.dodgeVoices = hero.Speaker("Effort", Sounds.HeroEffort, Mixing.Voice);
        fight.dodgeEffects = hero.Speaker("Dart", Sounds.HeroDodge);
    }

    private static void Impact(SceneObject hero)
    {
        var strike = hero.Add<PlayerStrikeEffect>();
        (strike.vibration, strike.vibrationDuration, strike.smallScreenShake) = (Rumbles.Blow, 0.09f, Shakes.Small);

        (strike.hitSpark, strike.hitIndicatorParticleSystem, strike.redSparksParticleSystem) = (Bursts.Spark, Bursts.Ring, Bursts.HotSparks);
        (strike.dustParticleSystem, strike.flowerSmokeParticleSystem, strike.musicNotesParticleSystem) = (Bursts.Dust, Bursts.Pollen, Bursts.Notes);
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

        // One source for each group of things that sound alike.
        var (hit, clang) = (hero.Speaker("Hits", Sounds.SwordHit), hero.Speaker("Clangs", Sounds.SwordClang));
        strike.cardboardAudio = strike.woodAudio = strike.treeAudio = strike.smallTreeAudio = strike.plasticAudio = strike.ukuleleAudio = hit;
        strike.metalAudio = strike.tinAudio = strike.stoneAudio = strike.trumpetAudio = clang;
        strike.organicAudio = strike.mushroomAudio = strike.flowerAudio = strike.webAudio = hero.Speaker("Soft hits", Sounds.HeroBent);
    }
}
