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

    /// <summary>The bar over a foe's head.</summary>
    public static HealthBar Bar { get; private set; } = null!;

    public static void Add(BundlePlan bundle) => Bar = bundle.AddTemplate("Characters/HealthBar", MakeBar);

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
    public static ControlledAudioSourceClip Voice(this SceneObject foe, AudioClip[] takes, float volume = 1f)
    {
        var speaker = foe.Speaker(takes[0].Name.TrimEnd('1'), takes);
        var source = speaker.CachedAudioSource;
        (source.Volume, source.SpatialBlend, source.MinDistance, source.MaxDistance) = (volume, 0.8f, 6f, 30f);
        return new ControlledAudioSourceClip { audioSource = speaker };
    }

    public static BitStringEnumMask Strike(StrikeEffect2 splinters, StrikeEffect2 sound) => Mask([.. Struck, splinters, sound]);

    /// <summary>Set off by what no blow can hurt at the moment.</summary>
    public static BitStringEnumMask Bounce() => Mask([StrikeEffect2.SoundHitTin, StrikeEffect2.ParticleDust]);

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
        Paint(Area("Edge", area, -2.5f), new Color(1f, 0.95f, 0.80f));
        Paint(Area("Ground", area, 0f), new Color(0.16f, 0.10f, 0.24f));
        Paint(Area("DelayedHealth", area, 0f), new Color(1f, 0.95f, 0.80f));
        Paint(Area("Health", area, 0f), FoePaper.Mark);
        return area.Object.Add<HealthBar>();
    }

    private static RectTransform Area(string name, RectTransform? parent, float margin)
    {
        var area = (RectTransform)new SceneObject(name, typeof(RectTransform)).Transform;
        if (parent is null) return area;
        area.SetParent(parent, keepWorldPlacement: false);
        area.Fill(margin);
        return area;
    }

    private static void Paint(RectTransform area, Color color) => area.Object.Add<Image>().Color = color;
}
