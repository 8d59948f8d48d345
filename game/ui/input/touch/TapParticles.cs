using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Reacts to a tap on the level with paper particles, or with the effects of a sword hit, but without damage.</summary>
public sealed class TapParticles : Component
{
    /// <summary>
    /// Number of frames after a pause in which taps are ignored, because the tap that closed a menu must not reach the level.
    /// </summary>
    private const int FramesAfterPause = 2;

    private static readonly StrikeEffect2[] AllEffects = Enum.GetValues<StrikeEffect2>();

    public OneShotParticles[] particlesTemplateW00 = [];
    public OneShotParticles[] particlesTemplateW01 = [];
    public OneShotParticles[] particlesTemplateW02 = [];
    public OneShotParticles[] particlesTemplateW03 = [];
    public OneShotParticles[] particlesTemplateW04 = [];
    public ControlledAudioSourceClip? tapOnlyAudio;
    public ControlledAudioSourceClip? tapHeroAudio;
    public BitStringEnumMask alwaysPlayEffects = new(typeof(StrikeEffect2));
    public SequenceMode sequenceMode;
    public float minTapDelay = 0.2f;

    private Sequence<OneShotParticles>? sequence;
    private int pauseWaitFrames;
    private float lastTapTime = float.NegativeInfinity;

    private OneShotParticles[] Templates => SceneManager.World switch
    {
        World.ZevezozIziva => particlesTemplateW01,
        World.ClockworkTown => particlesTemplateW02,
        World.MountainOfStress => particlesTemplateW03,
        World.TheHollow => particlesTemplateW04,
        _ => particlesTemplateW00,
    };

    protected override void OnStart()
    {
        sequence = new Sequence<OneShotParticles>([.. Templates]);
        TimeManager.PauseStateChanged += HandlePause;
    }

    protected override void OnFrame()
    {
        if (TimeManager.IsPaused || Time.Now < lastTapTime + minTapDelay) return;
        if (pauseWaitFrames > 0)
        {
            pauseWaitFrames--;
            return;
        }

        if (!InputManager.GameAction.Tap.WasPressed || CameraManager.Camera is not { } camera) return;
        var ray = camera.ScreenRay(Mouse.Position);
        if (Physics.RayCast(ray.Origin, ray.Direction, out var hit, float.PositiveInfinity) && !StrikeSoftly(hit)) Puff(hit);
    }

    /// <summary>Plays the effects of a hit without damage. Returns false if there is nothing to hit.</summary>
    private bool StrikeSoftly(in RayHit hit)
    {
        var turn = Quaternion.LookRotation(hit.Normal);
        Play(alwaysPlayEffects, hit.Point, turn);
        if (HarmableManager.GetHarmables(hit.Collider) is not { Count: > 0 } harmables) return false;
        foreach (var harmable in harmables) Play(harmable.StrikeEffects, hit.Point, turn);
        lastTapTime = Time.Now;
        return true;
    }

    private void Puff(in RayHit hit)
    {
        tapOnlyAudio.SafePlay();
        lastTapTime = Time.Now;
        if (PlayerManager.PlayerManagerAndPlayerExists && IsHero(hit.Collider.Transform))
        {
            tapHeroAudio.SafePlay();
            return;
        }

        if (Templates.Length == 0 || PoolManager.Allocate(sequence!.Get(sequenceMode)) is not { } puff) return;
        puff.Transform.SetPlacement(hit.Point, Quaternion.LookRotation(hit.Normal));
        puff.Play();
    }

    private static void Play(BitStringEnumMask effects, Vector3 at, Quaternion turn)
    {
        foreach (var effect in AllEffects)
            if (effects.GetBit((int)effect)) PlayerManager.StrikeEffect?.PlayStrikeEffect(effect, at, turn);
    }

    private static bool IsHero(Transform? part)
    {
        while (part is not null && !ReferenceEquals(part, PlayerManager.Transform)) part = part.Parent;
        return part is not null;
    }

    private void HandlePause(bool isPaused)
    {
        if (!isPaused) pauseWaitFrames = FramesAfterPause;
    }
}
