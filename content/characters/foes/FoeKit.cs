using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>
/// Creates the parts that all enemies share. Enemies come from the pool and are saved by their spawner, so their parts have no identifiers.
/// </summary>
internal static class FoeKit
{
    /// <summary>Effects of every hit that damages an enemy.</summary>
    private static readonly StrikeEffect2[] Struck = [StrikeEffect2.HitSpark, StrikeEffect2.HitIndicator, StrikeEffect2.Vibration];

    private static readonly Color Cream = new(1f, 0.95f, 0.80f), Ink = new(0.16f, 0.10f, 0.24f);

    /// <summary>The health bar above an enemy's head.</summary>
    public static HealthBar Bar { get; private set; } = null!;

    /// <summary>The large health bar of bosses: one segment for each health point; lost segments flash.</summary>
    public static HealthBar GreatBar { get; private set; } = null!;

    public static void Add(BundlePlan bundle)
    {
        Bar = bundle.AddTemplate("Characters/HealthBar", MakeBar);
        var line = bundle.AddTemplate("Characters/HealthBarLine", static () =>
        {
            var chunk = Area("Line", null, 0f).Object.Add<HealthBarChunk>();
            (chunk.rect, chunk.image) = ((RectTransform)chunk.Transform, chunk.Object.Add<Image>());
            chunk.image.Color = Ink;
            return chunk;
        });
        GreatBar = bundle.AddTemplate("Characters/GreatHealthBar", () => MakeGreatBar(line));
    }

    /// <summary>Adds a component that needs no identifier, because another component, its owner, saves its state.</summary>
    public static T AddManaged<T>(this SceneObject thing) where T : Component, IIdentifiable
    {
        var added = thing.Add<T>();
        added.Identifier = (short)Identifier.Ignore;
        return added;
    }

    /// <summary>Adds an empty child object at a local position.</summary>
    public static SceneObject Below(this SceneObject thing, string name, Vector3 at = default)
    {
        var point = new SceneObject(name);
        point.Transform.SetParent(thing.Transform, keepWorldPlacement: false);
        point.Transform.LocalPosition = at;
        return point;
    }

    /// <summary>Adds an audio source that plays at the enemy's position.</summary>
    public static ControlledAudioSourceClip Voice(this SceneObject foe, AudioClip[] takes, float volume = 1f) =>
        foe.Voice<ControlledAudioSource>(takes, volume);

    internal static ControlledAudioSourceClip Voice<T>(this SceneObject foe, AudioClip[] takes, float volume = 1f)
        where T : ControlledAudioSource, new()
    {
        var speaker = foe.Speaker<T>(takes[0].Name.TrimEnd('1'), takes, Mixing.Foes);
        var source = speaker.CachedAudioSource;
        source.Volume = volume;
        source.SpatialBlend = 0.8f;
        source.MinDistance = 6f;
        source.MaxDistance = 30f;
        return new ControlledAudioSourceClip { audioSource = speaker };
    }

    /// <summary>Adds an audio source for the sound with the given name in effects.txt. Looped sounds play until they are stopped.</summary>
    public static ControlledAudioSourceClip Cry(this SceneObject foe, string sound)
    {
        var cry = foe.Voice(Sounds.Of(sound));
        cry.audioSource!.Loop = Sounds.IsLoop(sound);
        return cry;
    }

    public static BitStringEnumMask Strike(StrikeEffect2 splinters, StrikeEffect2 sound) => Mask([.. Struck, splinters, sound]);

    /// <summary>Returns the effects of a hit on a temporarily invulnerable target.</summary>
    public static BitStringEnumMask Bounce() => Mask([StrikeEffect2.SoundHitTin, StrikeEffect2.ParticleDust]);

    /// <summary>
    /// Returns the effects of a hit on a target that players would otherwise go on hitting in vain: a clang, and the hero is thrown back.
    /// </summary>
    public static BitStringEnumMask Repel() =>
        Mask([StrikeEffect2.SoundHitMetal, StrikeEffect2.ParticleDust, StrikeEffect2.CombatKnockBack]);

    public static TargetMatcherCreator Wear(this SceneObject foe, HealthBar bar, Vector3 at)
    {
        var creator = foe.Below("HealthBar", at).Add<TargetMatcherCreator>();
        creator.targetMatcherTemplate = bar;
        return creator;
    }

    /// <summary>Makes an enemy drop orbs when it dies.</summary>
    public static DeathOrbSpawner Spill(this SceneObject foe, int orbs)
    {
        var spawner = foe.Add<DeathOrbSpawner>();
        spawner.deathOrbAmount = orbs;
        spawner.deathOrbValue = 1;
        spawner.orbToSpawn = Orbs.Spill(Orbs.Experience, 1.2f);
        return spawner;
    }

    private static BitStringEnumMask Mask(StrikeEffect2[] effects)
    {
        var mask = new BitStringEnumMask(typeof(StrikeEffect2));
        foreach (var effect in effects) mask.SetBit((int)effect, true);
        return mask;
    }

    /// <summary>
    /// Creates the health bar: a strip of card on a dark background. Lost health stays visible in a pale colour for a moment.
    /// </summary>
    private static HealthBar MakeBar()
    {
        var area = Area("HealthBar", null, 0f);
        area.SizeDelta = new Vector2(100f, 9f);
        area.LocalScale = new Vector3(0.01f, 0.01f, 0.01f);
        area.LocalRotation = Views.Rotation;
        area.Object.Add<Canvas>().Mode = CanvasMode.World;
        area.Object.Add<CanvasGroup>().BlocksPointer = false;
        Paint(Area("Edge", area, -2.5f), Cream);
        Paint(Area("Ground", area, 0f), Ink);
        Paint(Area("DelayedHealth", area, 0f), Cream);
        Paint(Area("Health", area, 0f), FoePaper.Mark);
        var bar = area.Object.Add<HealthBar>();
        // Moves the health bar towards the camera, without changing its position on the screen, so that a swaying tentacle doesn't hide it.
        bar.offset = Views.Rotation * Vector3.Back * 2.5f;
        return bar;
    }

    private static HealthBar MakeGreatBar(HealthBarChunk line)
    {
        var area = Area("GreatHealthBar", null, 0f);
        area.SizeDelta = new Vector2(454f, 34f);
        area.LocalRotation = Views.Rotation;
        area.Object.Add<Canvas>().Mode = CanvasMode.World;
        area.Object.Add<CanvasGroup>().BlocksPointer = false;
        var frame = Area("Frame", area, 0f);
        // The health bar is enlarged, because the camera shows the whole stage during a boss fight.
        frame.LocalScale = new Vector3(2f, 1.5f, 1f);
        Paint(Area("Edge", frame, -8f), Cream);
        Paint(Area("Ground", frame, 0f), Ink);
        var bar = area.Object.Add<HealthBar>();
        bar.epicHealthBar = true;
        bar.bossHealthBar = true;
        bar.doChunks = true;
        bar.chunk = line;
        bar.chunkWidth = 0.008f;
        // Lost health stays visible for a moment as a bright bar behind the remaining health.
        bar.chipBarMask = Paint(Area("Lost", frame, 0f), Cream);
        bar.healthBar = Paint(Area("Health", frame, 0f), FoePaper.Mark);
        bar.chipBar = Paint(Area("Flash", frame, 0f), new Color(1f, 1f, 1f, 0f));
        bar.chipBar.FillOrigin = FillOrigin.Right;
        bar.chipDuration = 0.35f;
        foreach (var image in (Image[])[bar.chipBarMask, bar.healthBar]) image.FillOrigin = FillOrigin.Left;
        bar.chipBarMask.Object.SetActive(false);
        bar.chipBar.Object.SetActive(false);
        Area("Chunks", frame, 0f);
        bar.doShake = true;
        bar.shakeRect = frame;
        bar.shakeAmount = 0.02f;
        bar.shakeDuration = 0.25f;
        return bar;
    }

    private static RectTransform Area(string name, RectTransform? parent, float margin)
    {
        var area = (RectTransform)new SceneObject(name, typeof(RectTransform)).Transform;
        if (parent is null) return area;
        area.SetParent(parent, keepWorldPlacement: false);
        area.Fill(margin);
        return area;
    }

    private static Image Paint(RectTransform area, Color color)
    {
        var image = area.Object.Add<Image>();
        image.Color = color;
        return image;
    }
}
