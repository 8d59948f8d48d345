/*
 * Runs a series of sounds as one routine, which starts a separate routine per sound for the clip,
 * particles and mouth. The series doesn't wait for those routines, but times itself by the
 * configured delays and durations.
 */
using System;
using System.Collections;
using Engine;

/// <summary>Plays a series of sounds and opens the mouth of its object's face for each of them.</summary>
public sealed class MorphAndSound : Component
{
    /// <summary>
    /// Without this minimum, a sound with duration 0 would skip the swell loop and the mouth
    /// wouldn't open.
    /// </summary>
    private const float ShortestSwell = 0.1f;

    public bool playOnCreation;
    public bool looping;
    public float timeBetween = 1f;
    public Sounds[] sounds = [];

    /// <summary>Whether level designers can start the sounds by clicking on the object.</summary>
    public bool mouseDebug;

    [ReadOnly] public bool isPlaying;

    private SkinnedRenderer? face;
    private AudioSource? voice;

    public void PlayMusic()
    {
        // Ignores requests while a series runs. PlaySound has no such guard, so its sounds can
        // overlap and replace each other's clip.
        if (!isPlaying) StartRoutine(Run());
    }

    public void PlaySound(int index) => StartRoutine(Say(sounds[index]));

    protected override void OnStart()
    {
        (face, voice) = (Get<SkinnedRenderer>(), Get<AudioSource>());
        if (playOnCreation) PlayMusic();
    }

    protected override void OnFrame()
    {
        if (mouseDebug && Mouse.WentDown(MouseControl.LeftButton) && Camera.Main is { } camera
            && Physics.RayCast(camera.ScreenRay(Mouse.Position), out var hit) && hit.Collider.Object == Object) PlayMusic();
    }

    private IEnumerator Run()
    {
        isPlaying = true;
        do
        {
            for (var i = 0; i < sounds.Length; i++)
            {
                yield return Wait.Seconds(sounds[i].delay);
                PlaySound(i);
                yield return Wait.Seconds(timeBetween + sounds[i].duration);
            }

            // Keeps a looping component with no sounds from spinning forever within one frame.
            yield return null;
        }
        while (looping);
        // Looping is read after each pass, so clearing it lets the current series finish first.
        isPlaying = false;
    }

    private IEnumerator Say(Sounds sound)
    {
        if (voice.Exists() && sound.audio.Exists())
        {
            voice.Clip = sound.audio;
            voice.Play();
        }

        sound.particleSystem.OrNull()?.Play(withChildren: true);
        var duration = Math.Max(sound.duration, ShortestSwell);
        for (var t = 0f; t < duration; t += Time.Delta)
        {
            // Rises and falls linearly: with duration 1, the weight is 0 at the start, 50 at 0.25,
            // 100 at 0.5 and 50 at 0.75.
            face?.SetBlendShapeWeight(sound.blendIndex, 100f * (1f - MathF.Abs(2f * t / duration - 1f)));
            yield return null;
        }

        // The last step of the loop usually ends slightly above 0, so the mouth is closed
        // explicitly.
        face?.SetBlendShapeWeight(sound.blendIndex, 0f);
    }

    /// <summary>A sound and its mouth movement.</summary>
    [Serializable]
    public sealed class Sounds
    {
        public AudioClip? audio;
        public int blendIndex;
        public float duration = 1f;

        /// <summary>Seconds before the sound.</summary>
        public float delay;
        public ParticleSystem? particleSystem;
    }
}
