/*
 * Checks the choice of mixer snapshot and music by measuring the level of the mix. Stage.Open
 * builds a level with a calm state and a fight state, and the tests then add further states, start
 * and end fights, or save and load. A lower priority number wins. Calm and drums have different
 * constant levels, so the mixed value shows which music plays, how far it has faded and how many
 * decibels the active snapshot applies.
 */
using System.Linq;
using Engine;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Audio;

/// <summary>Tests moods: which mixer snapshot and which music are active.</summary>
public sealed class MusicAndMixerTests
{
    private const float Calm = 0.25f, Drums = 0.5f;

    [Fact]
    public void Fight_music_replaces_the_calm_music_and_fades_out_after_the_fight()
    {
        using var game = new SteppedGame();
        var stage = Stage.Open(game);
        // Only the calm music may be audible before the fight.
        Assert.Equal(Calm, game.Host.SteppedSound.Mix(1)[0]);
        var rat = new Rat();
        CombatManager.Instance!.AddCombatant(rat);
        game.StepFrames(2);
        Assert.Same(stage.Fight, stage.Manager.CurrentAudioMixerSnapshotState);

        // The old music continues for one second, and fades out during the next one.
        Assert.Equal(Calm + Drums, game.Host.SteppedSound.Mix(1)[0], 0.01f);
        game.Step(1.5);
        // About 1.5 s after the change the calm music is halfway through its fade: 0.25 / 2 + 0.5
        // = 0.625. The tolerance covers the few frames stepped in addition.
        Assert.Equal(Calm / 2f + Drums, game.Host.SteppedSound.Mix(1)[0], 0.02f);
        game.Step(0.6);
        Assert.Equal(Drums, game.Host.SteppedSound.Mix(1)[0]);

        // The fight ends, starts again before the drums have faded out, and ends again. The calm music must return at full volume.
        CombatManager.Instance.RemoveCombatant(rat, CombatExitType.Victory);
        game.Step(0.7);
        // Only 0.7 s have passed, less than the one second that the drums need to fade out, so
        // both fades are reversed midway.
        CombatManager.Instance.AddCombatant(rat);
        game.Step(0.7);
        CombatManager.Instance.RemoveCombatant(rat);
        game.Step(3.0);
        Assert.Equal(Calm, game.Host.SteppedSound.Mix(1)[0]);
        // The drums must have stopped, not merely have become inaudible.
        Assert.False(stage.Fight.audioSource!.IsPlaying);
    }

    [Fact]
    public void Mixer_setting_with_the_highest_priority_applies()
    {
        using var game = new SteppedGame();
        var stage = Stage.Open(game);
        var cave = stage.Request("Cave", -20f, priority: 5f);
        var wiring = cave.Object.Add<AudioMixerSnapshotStatePingable>();
        wiring.AppearPinged(null, new PingParameter(true));
        // The state is requested twice but withdrawn once below. A repeated request must therefore
        // count as one, or the cave would stay active.
        wiring.AppearPinged(null, new PingParameter(true));
        game.StepFrames(2);
        // The cave (5) outranks the calm state (10), and -20 dB is a factor of 0.1, so 0.25
        // becomes 0.025. The last of 600 frames is read because a change of level needs up to a
        // block of the mixer to settle.
        Assert.Equal(Calm * 0.1f, game.Host.SteppedSound.Mix(600)[^1], 1e-4f);
        wiring.AppearPinged(null, new PingParameter(false));
        game.StepFrames(2);
        Assert.Equal(Calm, game.Host.SteppedSound.Mix(600)[^1], 1e-4f);

        // The cave's snapshot has no music, so the calm music still plays. When a fight begins, the fight's music must replace the calm
        // music.
        wiring.AppearPinged(null, new PingParameter(true));
        // At 8 the cave still outranks the calm state (10), but yields to the fight (7).
        cave.priority = 8f;
        stage.Manager.AddAudioMixerSnapshotState(cave);
        CombatManager.Instance!.AddCombatant(new Rat());
        game.Step(3.0);
        Assert.Equal(Drums, game.Host.SteppedSound.Mix(600)[^1], 1e-4f);
    }

    [Fact]
    public void Mixer_settings_and_music_are_restored_after_loading()
    {
        using var game = new SteppedGame();
        var stage = Stage.Open(game);
        var cave = stage.Request("Cave", -20f, priority: 5f);
        game.StepFrames(1);
        stage.Manager.AddAudioMixerSnapshotState(cave);
        game.Step(0.5);
        var writer = new MemoryStreamStateWriter();
        stage.Manager.GetState(writer);
        // The situation is changed thoroughly after saving, so that the expected state can only
        // come from the loaded data.
        stage.Manager.RemoveAudioMixerSnapshotState(cave);
        var rat = new Rat();
        CombatManager.Instance!.AddCombatant(rat);
        game.Step(0.5);
        CombatManager.Instance.ResetCombatants();

        var reader = new MemoryStreamStateReader(writer.ToArray());
        stage.Manager.SetState(reader);
        // Reading must consume exactly the bytes that were written. Otherwise, whatever follows in
        // the same stream would be read from the wrong position.
        Assert.Equal(writer.ToArray().Length, reader.Position);
        game.StepFrames(2);
        Assert.Same(cave, stage.Manager.CurrentAudioMixerSnapshotState);
        Assert.Equal(Calm * 0.1f, game.Host.SteppedSound.Mix(600)[^1], 1e-4f);
    }

    [Fact]
    public void Mixer_setting_without_music_keeps_the_music_of_the_same_situation()
    {
        using var game = new SteppedGame();
        var stage = Stage.Open(game);
        // Restricts the calm state to Idle, so that calm and fight each belong to exactly one
        // situation.
        stage.Manager.defaultSnapshotHolder!.Defaults[0].snapshotState = AudioManagerSnapshotState.Idle;
        foreach (var moment in (AudioManagerSnapshotState[])[AudioManagerSnapshotState.Idle, AudioManagerSnapshotState.Action])
        {
            // The priority includes the situation because Request derives the identifier from it,
            // and the two states need different identifiers.
            var lastHeart = stage.Request($"Last heart {moment}", 0f, priority: 4f + (int)moment);
            lastHeart.snapshotState = moment;
            stage.Manager.AddAudioMixerSnapshotState(lastHeart);
        }

        // The state for the last heart applies but has no music. Its situation equals that of the
        // calm state, so the calm music goes on.
        Hears(Calm);
        CombatManager.Instance!.AddCombatant(new Rat());
        Hears(Drums);
        // This state covers Idle and Action together, which equals neither the calm nor the fight
        // situation. It therefore silences the music instead of keeping it.
        var black = stage.Request("Black screen", 0f, priority: 1f);
        stage.Manager.AddAudioMixerSnapshotState(black);
        Hears(0f);
        stage.Manager.RemoveAudioMixerSnapshotState(black);
        Hears(Drums);

        // Three seconds outlast the longest transition in the stage, the two seconds of the fight,
        // so the settled level is measured.
        void Hears(float level)
        {
            game.Step(3.0);
            Assert.Equal(level, game.Host.SteppedSound.Mix(600)[^1], 1e-4f);
        }
    }

    [Fact]
    public void Music_returns_to_full_volume_if_a_save_is_loaded_while_it_fades_out()
    {
        using var game = new SteppedGame();
        var stage = Stage.Open(game);
        var writer = new MemoryStreamStateWriter();
        stage.Manager.GetState(writer);
        var black = stage.Request("Black screen", 0f, priority: 1f);
        // The calm state covers both situations, so a state for Idle alone does not keep its
        // music, and the fade-out begins.
        black.snapshotState = AudioManagerSnapshotState.Idle;
        stage.Manager.AddAudioMixerSnapshotState(black);
        // Half a second is less than the transition time of the calm music, so loading happens
        // while the transition is still running.
        game.Step(0.5);
        stage.Manager.SetState(new MemoryStreamStateReader(writer.ToArray()));
        game.Step(3.0);
        Assert.Equal(Calm, game.Host.SteppedSound.Mix(600)[^1], 1e-4f);
    }

    [Fact]
    public void Volume_options_are_converted_to_decibels()
    {
        using var game = new SteppedGame();
        var stage = Stage.Open(game);
        foreach (var name in (string[])["Master", "Music", "Voice", "SFX"]) stage.Mixer.Expose(name, stage.Mixer.AddGroup(name));
        var controller = new SceneObject("Volumes").Add<AudioMixerVolumeController>();
        game.StepFrames(1);
        SaveManager.Configuration.VolumeMusic.Value = 0f;
        SaveManager.Configuration.VolumeSFX.Value = 1.7f;
        // Zero becomes -80 dB, and 1.7 is limited to 0 dB. A parameter that cannot be found yields
        // NaN, which fails the comparison.
        Assert.Equal([0f, -80f, 0f, 0f],
            new[] { "Master", "Music", "Voice", "SFX" }.Select(name => stage.Mixer.TryGetVolume(name, out var volume)
                ? volume : float.NaN));
        // The option is not mapped linearly to decibels: half the range costs only 2.5 dB.
        Assert.Equal(-2.5f, controller.MapValue(0.5f), 0.01f);
        var tweened = new SceneObject("Tweened").Add<AudioMixerParameterInterpolatee>();
        (tweened.mixer, tweened.exposedParameter, tweened.T) = (stage.Mixer, "Voice", 0.25f);
        // The interpolatee, in contrast, is linear between -80 and 0 dB: -80 + 0.25 * 80 = -60.
        Assert.True(stage.Mixer.TryGetVolume("Voice", out var voice) && voice == -60f);
    }

    [Fact]
    public void Audio_listener_follows_the_camera()
    {
        using var game = new SteppedGame();
        var camera = game.Build(static () => new SceneObject("Camera") { Transform = { Position = new Vector3(1f, 2f, 3f) } });
        AudioListenerManager.Target = camera.Transform;
        game.StepFrames(3);
        Assert.Equal(new Vector3(1f, 2f, 3f), AudioListenerManager.Position);
        var ears = AudioListenerManager.AudioListener;
        // Builds a scene without a camera. The listener must return to the origin and remain the
        // same object.
        game.Build(static () => 0);
        game.StepFrames(3);
        Assert.Equal((default(Vector3), ears), (AudioListenerManager.Position, AudioListenerManager.AudioListener));
    }

    private sealed class Rat : ICombatant
    {
        public CombatantType CombatantType => CombatantType.Rat;
        public Transform Transform { get; } = new SceneObject("Rat").Transform;
    }

    /// <summary>A level with calm music, and drums for a fight.</summary>
    private sealed class Stage
    {
        public AudioMixer Mixer { get; } = AudioMixer.Create("Mixer");
        /// <summary>
        /// Null until Build has run, as is Fight, so a stage should be obtained from Open.
        /// </summary>
        public DeprecatedAudioManager Manager { get; private set; } = null!;
        public AudioMixerSnapshotState Fight { get; private set; } = null!;

        public static Stage Open(SteppedGame game)
        {
            var stage = new Stage();
            Scenes.Build("W01_L01", stage.Build);
            game.StepFrames(3);
            return stage;
        }

        /// <summary>
        /// Creates a state that applies in both situations, but does not activate it: the caller
        /// passes it to the manager or to a pingable. The identifier follows from the priority (5
        /// gives 1005), so states in one test need priorities with different whole parts.
        /// </summary>
        public AudioMixerSnapshotState Request(string name, float decibels, float priority)
        {
            var state = new SceneObject(name).Add<AudioMixerSnapshotState>();
            state.Identifier = (short)(1000 + priority);
            state.snapshot = Mixer.AddSnapshot(name, (Mixer.groups[0], decibels));
            state.snapshotState = AudioManagerSnapshotState.Idle | AudioManagerSnapshotState.Action;
            state.priority = priority;
            return state;
        }

        /// <summary>
        /// Runs while the scene is built. The fight outranks the calm state (7 against 10) but is
        /// limited to Action, so it takes over only during combat.
        /// </summary>
        private void Build()
        {
            var calm = WithMusic(Request("Calm", 0f, 10f), Calm);
            Fight = WithMusic(Request("Fight", 0f, 7f), Drums);
            Fight.snapshotState = AudioManagerSnapshotState.Action;
            Fight.transitionDurationIn = 2f;
            Manager = new SceneObject("Sound").Add<DeprecatedAudioManager>();
            Manager.mixer = Mixer;
            Manager.defaultSnapshotHolder = Manager.Object.Add<AudioDefaultSnapshots>();
            Manager.defaultSnapshotHolder.worldDefaults = [calm, Fight];
        }

        private AudioMixerSnapshotState WithMusic(AudioMixerSnapshotState state, float level)
        {
            state.useAudioSource = true;
            state.audioSource = Sounds.Source(0f, Sounds.Clip(level, Sound.Rate));
            state.audioSource.Loop = true;
            // The music must run through the group that Request's snapshots change, or their
            // decibels would not affect it.
            state.audioSource.CachedAudioSource.Group = Mixer.groups[0];
            state.audioSourceTransitionOutDuration = 1f;
            return state;
        }
    }
}
