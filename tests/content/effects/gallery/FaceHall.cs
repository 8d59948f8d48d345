/*
 * Furnish first builds two shared objects that hang below no stand: a looping silent clip with
 * timed dialogue events, and a listener for those events that drives the global shader vector
 * _Pulse. Four stands follow, two with a clip or curve of their own and two that get only a blend
 * shape index or a target rotation. Each stand is filled while its root is inactive, so fields set
 * after Add are in place before the hall opens.
 */
using System.Linq;
using Engine;

namespace Vimbrel.Content.Tests;

/// <summary>The part of the effect gallery with objects that open their mouths, nod or sway to a sound.</summary>
internal static class FaceHall
{
    private const float Beat = 0.5f;

    public static void Furnish(Hall hall)
    {
        // Twenty entries, 0.5 s apart, start at 0 to 9.5 s, so they fit inside the 10 s clip.
        var beats = Enumerable.Range(0, 20).Select(static beat =>
            new Srt.Entry(beat, beat * Beat, null, [], [DialogueEvent.SpiderlingEvent]));
        Resources.Provide("Dialogue/Srt/Gallery", new TextAsset(string.Concat(beats.Select(static entry => entry.ToSRTEntry()))));
        var band = new SceneObject("Band").Add<LabeledControlledAudioSource>();
        // The clip's name must stay equal to the last part of the resource path, since nothing
        // else here joins the two.
        band.prioritizedClips = new PrioritizedAudioClipCollection(new PrioritizedAudioClip(Silence("Gallery", 10f), 0f));
        (band.Loop, band.PlayOnAwake) = (true, true);
        var pulse = new SceneObject("Pulse").Add<DialogueEventShaderCurve>();
        (pulse.shaderProperty, pulse.setGlobalVector, pulse.triggerEvents) = ("_Pulse", true, [DialogueEvent.SpiderlingEvent]);
        pulse.curves = [new ExtendedCurve(Things.Hill)];

        hall.Stand(nameof(MorphAndSound), static root =>
        {
            var speaker = root.Face().Object;
            speaker.Add<AudioSource>();
            var talk = speaker.Add<MorphAndSound>();
            (talk.playOnCreation, talk.looping, talk.timeBetween) = (true, true, 0f);
            // The duration repeats the clip's length, so change both together.
            talk.sounds = [new MorphAndSound.Sounds { audio = Silence("Ah", 0.4f), duration = 0.4f }];
        });
        hall.Stand(nameof(AudioMorpher), static root =>
        {
            var singer = root.Face().Object;
            singer.Add<ControlledSkinnedMeshRenderer>();
            singer.Add<AudioMorpher>().morphTargets = [new AudioMorphTarget { morphCurve = Things.Waves(0.7f) }];
        });
        hall.Stand(nameof(BlendShapeFromStaticVec4), static root =>
            root.Face().Object.Add<BlendShapeFromStaticVec4>().blendIndex = 1);
        hall.Stand(nameof(RotateFromStaticVec4), static root =>
        {
            var nods = root.Face().Object.Add<RotateFromStaticVec4>();
            nods.rotateTarget = root.Point(default);
            nods.rotateTarget.LocalRotation = Quaternion.Euler(0f, 0f, 35f);
        });
    }

    private static AudioClip Silence(string name, float seconds) => new(name, new float[(int)(seconds * Sound.Rate)], 1, Sound.Rate);
}
