/*
 * Builds a scene in which a single TInterpolator moves many kinds of things at once. The
 * constructor makes each component through Make, which also lists it for the tween, and records
 * through Expect how to read the driven value and where it starts and ends. After the test has
 * moved Tween, ShouldStandAt compares all the recorded quantities with the position it is given.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using Xunit;

namespace Vimbrel.Tests;

/// <summary>Creates one object for each kind of component that a tween can control, all driven by the same tween.</summary>
internal sealed class DrivenThings
{
    /// <summary>
    /// Read is called anew for each check, so it gives the value of that moment and not the one at
    /// creation.
    /// </summary>
    private readonly List<(string Name, Func<float> Read, float From, float To)> quantities = [];

    public DrivenThings()
    {
        Tween = new SceneObject("Tween").Add<TInterpolator>();
        var driven = new List<Component>();

        var mover = Make<TransformInterpolatee>("Mover");
        mover.Object.Add<ControlledTransform>();
        // Only the target is given; the way begins where the mover stands, at height 0.
        mover.targetTransform = Place(new Vector3(0f, 4f));
        Expect("a place", () => mover.Transform.Position.y, 0f, 4f);

        var traveller = Make<TransformBezierInterpolatee>("Traveller");
        traveller.transformToModify = traveller.Object.Add<ControlledTransform>();
        traveller.alignForwardAlongPath = true;
        traveller.bezierToFollow = Path();
        Expect("a place on a path", () => traveller.Transform.Position.z, 0f, 6f);
        Expect("where a traveller looks", () => traveller.Transform.Forward.z, -1f, 1f);

        var balloon = Make<LocalScaleInterpolatee>("Balloon");
        balloon.target = balloon.Object.Add<ControlledTransform>();
        // Neither end is set here, so 0.5 and 1 are the component's own defaults, as are 0 and 1
        // for the opacity below.
        Expect("a size", () => balloon.Transform.LocalScale.x, 0.5f, 1f);

        var panel = Make<CanvasGroupInterpolatee>("Panel", typeof(RectTransform));
        panel.canvasGroup = panel.Object.Add<CanvasGroup>();
        Expect("an opacity", () => panel.canvasGroup.Alpha, 0f, 1f);

        var slide = Make<RectTransformPositionInterpolatee>("Slide", typeof(RectTransform));
        slide.Object.Add<ControlledTransform>();
        slide.targetTransform = (RectTransform)new SceneObject("Slot", typeof(RectTransform)).Transform;
        slide.targetTransform.AnchoredPosition = new Vector2(30f, 0f);
        Expect("a place in the interface", () => ((RectTransform)slide.Transform).AnchoredPosition.x, 0f, 30f);

        var lamp = Make<ImageColorInterpolatee>("Lamp", typeof(RectTransform));
        lamp.image = lamp.Object.Add<Image>();
        (lamp.originColor, lamp.destinationColor) = (new Color(0f, 0f, 0f), new Color(1f, 0f, 0f));
        Expect("a picture's colour", () => lamp.image.Color.r, 0f, 1f);

        // Four components drive this one renderer: Dye and Amount change its material, Tint and
        // Glow its property block. None may overwrite the value of another.
        var paper = new SceneObject("Paper").Add<MeshRenderer>();
        paper.SharedMaterial = new Material("Level/Paper");
        var dye = Make<MaterialColorInterpolatee>("Dye");
        (dye.renderer, dye.originColor, dye.destinationColor) = (paper, new Color(0f, 0f, 0f), new Color(0f, 1f, 0f));
        // Green here and blue for the property block keep the two values of _Color apart.
        Expect("a material's colour", () => paper.Material!.GetColor("_Color").g, 0f, 1f);
        var amount = Make<MaterialFloatInterpolatee>("Amount");
        (amount.renderer, amount.destinationValue) = (paper, 3f);
        Expect("a material's number", () => paper.Material!.GetFloat("_Amount"), 0f, 3f);

        var block = new PropertyBlock();
        var tint = Make<RendererColorInterpolatee>("Tint");
        (tint.renderer, tint.originColor, tint.destinationColor) = (paper, new Color(0f, 0f, 0f), new Color(0f, 0f, 1f));
        Expect("a renderer's colour", () => Block().GetColor("_Color").b, 0f, 1f);
        var glow = Make<RendererFloatInterpolatee>("Glow");
        (glow.renderer, glow.toModify, glow.originValue, glow.destinationValue) = (paper, "_Glow", 1f, 2f);
        Expect("a renderer's number", () => Block().GetFloat("_Glow"), 1f, 2f);

        var effects = new SceneObject("Effects").Add<PostVolume>();
        effects.Profile = DataAsset.Create<PostProfile>();
        effects.Profile.Add<VimbrelPostGreyscale>();
        effects.Object.Add<PostProcessVolumeType>();
        var grey = Make<ImageEffectInterpolatee>("Grey");
        (grey.imageEffect, grey.minValue, grey.maxValue) = (ImageEffectType.InventoryGreyscale, 0.2f, 0.8f);
        // This reads the position held by the component itself, not the strength of the effect in
        // the profile.
        Expect("an effect", () => grey.T, 0.2f, 0.8f);

        var follower = Make<PositionCopyInterpolatee>("Follower");
        follower.positionCopy = follower.Object.Add<PositionCopy>();
        Expect("an influence", () => follower.positionCopy.xzInfluence, 0f, 1f);

        var sphere = Make<PushSphereRadiusInterpolatee>("Sphere");
        sphere.pushSphere = sphere.Object.Add<PushSphere>();
        // The radius must be set before the tween runs, since the sphere's own 5 is the upper end
        // of the range.
        sphere.pushSphere.radius = 5f;
        Expect("a zone's radius", () => sphere.pushSphere.radius, 0.05f, 5f);

        var fade = Make<AudioSourceVolumeInterpolatee>("Fade");
        fade.audioSource = Sound(fade, 1);
        Expect("a sound's volume", () => fade.T, 0f, 1f);
        var hum = Make<ControlledAudioSourceVolumeInterpolatee>("Hum");
        (hum.controlledAudioSource, hum.playbackControl) = (Sound(hum, 2),
            ControlledAudioSourceVolumeInterpolatee.PlaybackControl.VolumeControlsPlayback);
        // Playing is either on or off, so this reading can match only at the ends of the tween:
        // halfway, 0.5 would be expected but 0 or 1 read.
        Expect("whether a sound plays", () => hum.controlledAudioSource.IsPlaying ? 1f : 0f, 0f, 1f);

        var stick = Make<TouchControlInterpolatee>("Stick");
        var sprite = stick.Object.Add<Stick>().Sprite;
        Expect("a touch control", () => sprite.IdleColor.a, 0f, 1f);

        var rumble = Make<VibrationInterpolatee>("Rumble");
        rumble.vibration = Vibration.CreateVibration();
        Expect("a rumble", () => rumble.T, 0f, 1f);

        // The list is copied here, so anything made after this line would not be driven.
        Tween.interpolateeBehaviours = [.. driven];

        // Creates the component on an object of its own and enters it for the tween. Interface
        // parts must ask for a RectTransform, or the casts of their Transform would fail.
        T Make<T>(string name, Type? transform = null) where T : Component
        {
            var made = new SceneObject(name, transform ?? typeof(Transform)).Add<T>();
            driven.Add(made);
            return made;
        }

        // Fetches the renderer's values again at each reading, because the block holds only what
        // was last copied into it.
        PropertyBlock Block()
        {
            paper.GetPropertyBlock(block);
            return block;
        }
    }

    public TInterpolator Tween { get; }

    /// <summary>
    /// Expects values in a straight line between the ends, such as 0.2 + 0.6 × 1 = 0.8 for the grey
    /// effect. Because of the sound that is either on or off, t must be 0 or 1, give or take the
    /// tolerance of 0.001.
    /// </summary>
    public void ShouldStandAt(float t)
    {
        foreach (var (name, read, from, to) in quantities)
        {
            var expected = from + (to - from) * t;
            Assert.True(MathF.Abs(read() - expected) < 0.001f, $"{name} is {read()} in place of {expected}");
        }
    }

    private void Expect(string name, Func<float> read, float from, float to) => quantities.Add((name, read, from, to));

    private static Transform Place(Vector3 position)
    {
        var place = new SceneObject("Place").Transform;
        place.Position = position;
        return place;
    }

    private static ControlledAudioSource Sound(Component owner, short identifier)
    {
        var source = owner.Object.Add<AudioSource>();
        // One second of silence at 48000 samples per second; looping keeps the source playing
        // however long a test steps the game.
        source.Clip = new AudioClip("Hum", new float[48000], 1, 48000);
        source.Loop = true;
        var controlled = owner.Object.Add<ControlledAudioSource>();
        controlled.Identifier = identifier;
        return controlled;
    }

    /// <summary>
    /// The order of the points sets the direction: the path leads from z = 0 to z = 6.
    /// </summary>
    private static BezierLine Path()
    {
        var line = new SceneObject("Path").Add<BezierLine>();
        foreach (var z in (float[])[0f, 6f])
        {
            var point = new SceneObject($"{z}").Add<BezierPoint>();
            point.Transform.SetParent(line.Transform);
            point.Transform.Position = new Vector3(0f, 0f, z);
        }

        return line;
    }

    private sealed class Stick : Component, ITouchControlNonAlloc
    {
        /// <summary>
        /// Created once, so the sprite whose colour is changed through TouchSprites is the same one
        /// that the expectation reads.
        /// </summary>
        public TouchSprite Sprite { get; } = new();
        public TouchControlType ControlType => TouchControlType.TouchStick;
        public IReadOnlyList<TouchSprite> TouchSprites => [Sprite];
        public TouchControlAnimator? Animator => null;
        public TouchControl Control => null!;
        public Vector2 ControlOffset => default;

        /// <summary>
        /// The control is there from the start and nothing raises this event, so handlers need not
        /// be kept.
        /// </summary>
        public event Action OnControlCreated
        {
            add { }
            remove { }
        }
    }
}
