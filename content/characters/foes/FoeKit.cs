using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>What all foes are equipped with. They come from the pool, and whoever lets them out saves them: nothing
/// here has a number of its own.</summary>
internal static class FoeKit
{
    /// <summary>Seen and felt at each blow that counts.</summary>
    private static readonly StrikeEffect2[] Struck = [StrikeEffect2.HitSpark, StrikeEffect2.HitIndicator, StrikeEffect2.Vibration];

    private static readonly Color Cream = new(1f, 0.95f, 0.80f), Ink = new(0.16f, 0.10f, 0.24f);

    /// <summary>The bar over a foe's head.</summary>
    public static HealthBar Bar { get; private set; } = null!;

    /// <summary>For the great ones: a field for each point, and what is lost flashes.</summary>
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

    /// <summary>Adds a component that its owner saves.</summary>
    public static T AddManaged<T>(this SceneObject thing) where T : Component, IIdentifiable
    {
        var added = thing.Add<T>();
        added.Identifier = (short)Identifier.Ignore;
        return added;
    }

    /// <summary>A point on a thing.</summary>
    public static SceneObject Below(this SceneObject thing, string name, Vector3 at = default)
    {
        var point = new SceneObject(name);
        point.Transform.SetParent(thing.Transform, keepWorldPlacement: false);
        point.Transform.LocalPosition = at;
        return point;
    }

    /// <summary>A sound that comes from the foe's place.</summary>
    public static ControlledAudioSourceClip Voice(this SceneObject foe, AudioClip[] takes, float volume = 1f) =>
        foe.Voice<ControlledAudioSource>(takes, volume);

    internal static ControlledAudioSourceClip Voice<T>(this SceneObject foe, AudioClip[] takes, float volume = 1f)
        where T : ControlledAudioSource, new()
    {
        var speaker = foe.Speaker<T>(takes[0].Name.TrimEnd('1'), takes, Mixing.Foes);
        var source = speaker.CachedAudioSource;
        (source.Volume, source.SpatialBlend, source.MinDistance, source.MaxDistance) = (volume, 0.8f, 6f, 30f);
        return new ControlledAudioSourceClip { audioSource = speaker };
    }

    /// <summary>The same by the name of a sound in effects.txt; a loop goes on until somebody stops it.</summary>
    public static ControlledAudioSourceClip Cry(this SceneObject foe, string sound)
    {
        var cry = foe.Voice(Sounds.Of(sound));
        cry.audioSource!.Loop = Sounds.IsLoop(sound);
        return cry;
    }

    public static BitStringEnumMask Strike(StrikeEffect2 splinters, StrikeEffect2 sound) => Mask([.. Struck, splinters, sound]);

    /// <summary>Set off by what no blow can hurt at the moment.</summary>
    public static BitStringEnumMask Bounce() => Mask([StrikeEffect2.SoundHitTin, StrikeEffect2.ParticleDust]);

    /// <summary>The same from what is hard.</summary>
    public static BitStringEnumMask Clink() => Mask([StrikeEffect2.SoundHitTin, StrikeEffect2.HitSpark, StrikeEffect2.Vibration]);

    public static TargetMatcherCreator Wear(this SceneObject foe, HealthBar bar, Vector3 at)
    {
        var creator = foe.Below("HealthBar", at).Add<TargetMatcherCreator>();
        creator.targetMatcherTemplate = bar;
        return creator;
    }

    /// <summary>What it leaves when it falls.</summary>
    public static DeathOrbSpawner Spill(this SceneObject foe, int orbs)
    {
        var spawner = foe.Add<DeathOrbSpawner>();
        (spawner.deathOrbAmount, spawner.deathOrbValue, spawner.orbToSpawn) = (orbs, 1, Orbs.Spill(Orbs.Experience, 1.2f));
        return spawner;
    }

    private static BitStringEnumMask Mask(StrikeEffect2[] effects)
    {
        var mask = new BitStringEnumMask(typeof(StrikeEffect2));
        foreach (var effect in effects) mask.SetBit((int)effect, true);
        return mask;
    }

    /// <summary>A strip of card before a dark one; what has just been lost is pale for a moment.</summary>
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
        // At the same place of the picture, but nearer to us: a swaying tentacle hides what hangs at its stem.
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
        // To be read on a stage that is seen as a whole.
        frame.LocalScale = new Vector3(2f, 1.5f, 1f);
        Paint(Area("Edge", frame, -8f), Cream);
        Paint(Area("Ground", frame, 0f), Ink);
        var bar = area.Object.Add<HealthBar>();
        (bar.epicHealthBar, bar.bossHealthBar, bar.doChunks, bar.chunk, bar.chunkWidth) = (true, true, true, line, 0.008f);
        // What is gone lies bright below what is left for a moment.
        bar.chipBarMask = Paint(Area("Lost", frame, 0f), Cream);
        bar.healthBar = Paint(Area("Health", frame, 0f), FoePaper.Mark);
        bar.chipBar = Paint(Area("Flash", frame, 0f), new Color(1f, 1f, 1f, 0f));
        bar.chipBar.FillOrigin = FillOrigin.Right;
        bar.chipDuration = 0.35f;
        foreach (var image in (Image[])[bar.chipBarMask, bar.healthBar]) image.FillOrigin = FillOrigin.Left;
        bar.chipBarMask.Object.SetActive(false);
        bar.chipBar.Object.SetActive(false);
        Area("Chunks", frame, 0f);
        (bar.doShake, bar.shakeRect, bar.shakeAmount, bar.shakeDuration) = (true, frame, 0.02f, 0.25f);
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
