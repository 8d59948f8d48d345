using static StrikeEffect2;

public sealed partial class PlayerStrikeEffect
{
    public OneShotParticles? hitIndicatorParticleSystem;
    public OneShotParticles? hitSpark;
    public OneShotParticles? dustParticleSystem;
    public OneShotParticles? flowerSmokeParticleSystem;
    public OneShotParticles? redSparksParticleSystem;
    public OneShotParticles? musicNotesParticleSystem;

    // One particle system for each colour of the pieces that fly off.
    public OneShotParticles? BrownSplintersParticleSystem;
    public OneShotParticles? DarkBlueSplintersParticleSystem;
    public OneShotParticles? YellowSplintersParticleSystem;
    public OneShotParticles? blueSplinterParticleSystem;
    public OneShotParticles? TurquoiseSplintersParticleSystem;
    public OneShotParticles? BeigeSplintersParticleSystem;
    public OneShotParticles? OrangeSplintersParticleSystem;
    public OneShotParticles? GreySplintersParticleSystem;
    public OneShotParticles? WebSplintersParticleSystem;
    public OneShotParticles? TealSplintersParticleSystem;
    public OneShotParticles? greenDropsParticleSystem;
    public OneShotParticles? lilacDropsParticleSystem;
    public OneShotParticles? OlivGreenDropsParticleSystem;
    public OneShotParticles? redDropsParticleSystem;

    // One hit sound for each material of the target.
    public ControlledAudioSource? cardboardAudio;
    public ControlledAudioSource? flowerAudio;
    public ControlledAudioSource? metalAudio;
    public ControlledAudioSource? mushroomAudio;
    public ControlledAudioSource? organicAudio;
    public ControlledAudioSource? plasticAudio;
    public ControlledAudioSource? smallTreeAudio;
    public ControlledAudioSource? stoneAudio;
    public ControlledAudioSource? tinAudio;
    public ControlledAudioSource? treeAudio;
    public ControlledAudioSource? trumpetAudio;
    public ControlledAudioSource? ukuleleAudio;
    public ControlledAudioSource? webAudio;
    public ControlledAudioSource? woodAudio;

    private OneShotParticles? ParticlesOf(StrikeEffect2 effect) => effect switch
    {
        StrikeEffect2.HitIndicator => hitIndicatorParticleSystem,
        HitSpark => hitSpark,
        ParticleBrownSplinters => BrownSplintersParticleSystem,
        ParticleDarkBlueSplinters => DarkBlueSplintersParticleSystem,
        ParticleDust => dustParticleSystem,
        ParticleFlowerSmoke => flowerSmokeParticleSystem,
        ParticleGreenDrops => greenDropsParticleSystem,
        ParticleLilacDrops => lilacDropsParticleSystem,
        ParticleOliveGreenDrops => OlivGreenDropsParticleSystem,
        ParticleRedDrops => redDropsParticleSystem,
        ParticleRedSparks => redSparksParticleSystem,
        ParticleYellowSplinters => YellowSplintersParticleSystem,
        ParticlesBlueSplinter => blueSplinterParticleSystem,
        ParticlesMusicNotes => musicNotesParticleSystem,
        ParticleTurquoiseSplinters => TurquoiseSplintersParticleSystem,
        ParticleBeigeSplinters => BeigeSplintersParticleSystem,
        ParticleOrangeSplinters => OrangeSplintersParticleSystem,
        ParticleGreySplinters => GreySplintersParticleSystem,
        ParticleWebSplinters => WebSplintersParticleSystem,
        ParticleTealSplinters => TealSplintersParticleSystem,
        _ => null,
    };

    private ControlledAudioSource? SoundOf(StrikeEffect2 effect) => effect switch
    {
        SoundHitCardboard => cardboardAudio,
        SoundHitFlower => flowerAudio,
        SoundHitMetal => metalAudio,
        SoundHitMushroom => mushroomAudio,
        SoundHitOrganic => organicAudio,
        SoundHitPlastic => plasticAudio,
        SoundHitSmallTree => smallTreeAudio,
        SoundHitStone => stoneAudio,
        SoundHitTin => tinAudio,
        SoundHitTree => treeAudio,
        SoundHitTrumpet => trumpetAudio,
        SoundHitUkulele => ukuleleAudio,
        SoundHitWeb => webAudio,
        SoundHitWood => woodAudio,
        _ => null,
    };
}
