/*
 * Plays voices and sounds in a stepped game and compares the text on every subtitle line with what
 * should be audible. xUnit creates a new instance for each test, so the constructor provides fresh
 * translations and subtitle files, and Dispose ends the game. A test calls Build to create the
 * display and its speakers, then moves time forward and calls ShouldShow. The lines field connects
 * the two: Display sets it and ShouldShow reads it.
 */
using System;
using Engine;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Dialogue;

/// <summary>Subtitles must match the audible speech.</summary>
public sealed class SubtitleTests : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor body, so the game exists before any resources
    /// are provided.
    /// </summary>
    private readonly SteppedGame game = new();
    /// <summary>
    /// Null until Display runs, and replaced each time a new display is made.
    /// </summary>
    private SubtitleContainer lines = null!;

    public SubtitleTests()
    {
        var texts = new LanguageSource();
        foreach (var (language, mother, maker, song) in ((string, string, string, string)[])
            [("English [en-US]", "Sleep", "Wake up", "La la"), ("German", "Schlaf", "Wach auf", "Lala"),
                ("Arabic", "نم", "استيقظ", "لا لا")])
        {
            // Subtitle files use just the part after the slash. The song and caption options act
            // on the group before it.
            texts.Set("Voices/MOTHER", language, mother);
            texts.Set("Voices/MAKER", language, maker);
            texts.Set("Songs Meadow/SONG", language, song);
            texts.Set("ClosedCaptions/CREAK", language, "*");
        }

        Resources.Provide("Localization/Texts", texts);
        // The second entry holds both a song and a caption, so the options decide which of them
        // appears at 3.5 seconds.
        Resources.Provide("Dialogue/Srt/Mother", new TextAsset("1\n0:0:0,500 --> 0:0:2,0\nMOTHER\n\n2\n0:0:3,0 --> 0:0:4,0\nSONG\nCREAK"));
        Resources.Provide("Dialogue/Srt/Maker", new TextAsset("1\n0:0:1,0 --> 0:0:3,0\nMAKER"));
        Resources.Provide("Dialogue/Srt/Greeting", new TextAsset("1\n0:0:0,0 --> 0:0:2,0\nMOTHER"));
        Resources.Provide("Dialogue/Srt/Cue", new TextAsset("1\n0:0:0,0 --> 0:0:2,0\n[SpiderlingEvent]\nMOTHER"));
        // Two clip names share one caption, which lets a near and a far source be told apart by
        // distance alone.
        Resources.Provide("Dialogue/Captions", new TextAsset("Creak1 CREAK\nCreak2 CREAK"));
        // The end lies before the start, so this subtitle runs from 2.0 seconds over the end of
        // the clip to 0.5 seconds in the next repetition.
        Resources.Provide("Dialogue/Srt/Round", new TextAsset("1\n0:0:2,0 --> 0:0:0,500\nSONG"));
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(Language.English, "Sleep", "Wake up")]
    [InlineData(Language.German, "Schlaf", "Wach auf")]
    [InlineData(Language.Arabic, "نم", "استيقظ")]
    public void Two_simultaneous_subtitles_are_shown_in_the_players_language(Language language, string mothers, string makers)
    {
        var (mother, maker) = Build(2, () => (Speaker(1f, "Mother"), Speaker(5f, "Maker")));
        LocalizationManager.Instance.SetLanguage(language);
        mother.Play();
        maker.Play();
        // The mother's line lasts from 0.5 to 2.0 seconds and the maker's from 1.0 to 3.0. The
        // checks at 0.4, 0.6, 1.1 and 2.1 seconds therefore see none, hers, both, and his alone.
        game.Step(0.4);
        ShouldShow("", "");
        game.Step(0.2);
        ShouldShow(mothers, "");

        // The newest subtitle comes first, and the others keep their positions when one ends.
        game.Step(0.5);
        ShouldShow(makers, mothers);
        game.Step(1.0);
        ShouldShow(makers, "");
        // Stopped at 2.1 seconds, well before the subtitle's own end, so it must vanish because
        // the voice does.
        maker.Stop();
        game.Step(0.1);
        ShouldShow("", "");
    }

    [Fact]
    public void Only_the_more_important_of_two_voices_has_a_subtitle()
    {
        // With one line for two voices, the lower priority number wins.
        var (mother, maker) = Build(1, () => (Speaker(1f, "Mother"), Speaker(5f, "Maker")));
        maker.Play();
        game.Step(1.1);
        ShouldShow("Wake up");
        mother.Play();
        game.Step(0.6);
        ShouldShow("Sleep");

        // The subtitle of an interrupted voice disappears immediately, and the one of the other voice returns.
        DialogueManager.StopSubtitle(mother);
        ShouldShow("");
        mother.Stop();
        game.StepFrames(1);
        // The maker is only about 1.7 seconds into his clip, so his subtitle is still due and
        // comes back.
        ShouldShow("Wake up");
    }

    [Fact]
    public void Subtitle_options_take_effect_immediately()
    {
        var mother = Build(1, () => Speaker(1f, "Mother"));
        mother.Play();
        // Jumps into the second entry without playing the first.
        mother.SampleTime = 3.5;
        game.StepFrames(2);
        ShouldShow("La la");
        var options = SaveManager.Configuration;
        (options.SubtitlesSongs.Value, options.SubtitlesClosedCaptions.Value) = (false, true);
        options.SubtitlesSongs.Save();
        options.SubtitlesClosedCaptions.Save();
        // No frame is stepped after saving, so the change must reach the visible line from within
        // Save.
        ShouldShow("*");

        // Replaces the whole display while the voice plays on. The current caption must appear on
        // the new lines.
        IngameUIManager.Instance!.Object.Destroy();
        Display(2);
        IngameUIManager.EnsureExistence();
        game.StepFrames(2);
        ShouldShow("*", "");
    }

    [Fact]
    public void Captions_for_nearby_sounds_are_shown_below_speech_if_enabled()
    {
        var (mother, near, far) = Build(2, () => (Speaker(1f, "Mother"), Creak("Creak1", 2f), Creak("Creak2", 90f)));
        near.Play();
        // Captions are off at first, so even the near sound shows nothing.
        game.Step(0.1);
        ShouldShow("", "");

        SaveManager.Configuration.SubtitlesClosedCaptions.Value = true;
        SaveManager.Configuration.SubtitlesClosedCaptions.Save();
        // Lets the first creak, 0.2 seconds long, run out before the far one is tested alone.
        game.Step(2.0);
        far.Play();
        game.Step(0.1);
        ShouldShow("", "");
        near.Play();
        game.Step(0.1);
        ShouldShow("*", "");

        // The caption of a short sound stays long enough to be read. Speech is shown above captions.
        mother.Play();
        game.Step(0.7);
        // The caption is still there 0.8 seconds after its sound began, and gone by 2.1 seconds.
        ShouldShow("Sleep", "*");
        game.Step(1.3);
        ShouldShow("Sleep", "");

        static AudioSource Creak(string clip, float away)
        {
            // Fully spatial with a maximum distance of 30, so a source 2 units away gets a caption
            // and one 90 units away does not.
            var source = new SceneObject(clip) { Transform = { Position = Vector3.Right * away } }.Add<AudioSource>();
            (source.Clip, source.SpatialBlend, source.MaxDistance) = (Audio.Sounds.Clip(0.1f, Sound.Rate / 5, clip), 1f, 30f);
            return source;
        }
    }

    [Fact]
    public void Subtitle_can_stay_visible_while_its_audio_clip_repeats()
    {
        var song = Build(1, () => Speaker(1f, "Round"));
        song.Loop = true;
        song.Play();
        // The times 0.4, 2.1 and 4.9 lie in the range that wraps around the clip's end, and 0.6
        // and 1.9 in the gap between.
        foreach (var (time, text) in ((double, string)[])[(0.4, "La la"), (0.6, ""), (1.9, ""), (2.1, "La la"), (4.9, "La la")])
        {
            song.SampleTime = time;
            game.StepFrames(1);
            ShouldShow(text);
        }
    }

    [Fact]
    public void Interrupted_subtitle_is_restored_even_if_new_subtitle_files_were_added()
    {
        var mother = Build(1, () => Speaker(1f, "Mother"));
        mother.Play();
        game.Step(1.0);
        var voice = new MemoryStreamStateWriter();
        mother.GetState(voice);
        var saved = new MemoryStreamStateWriter();
        DialogueManager.Instance.GetState(saved);

        // Changes the set of known subtitle files between saving and loading, so the saved state
        // must not depend on that set staying the same.
        Resources.Provide("Dialogue/Srt/Another", new TextAsset(""));
        var identifier = mother.Identifier;
        mother = Build(1, () =>
        {
            var again = Speaker(1f, "Mother");
            // Takes over the old identifier, so that saved state can be matched to the new
            // speaker.
            again.Identifier = identifier;
            return again;
        });
        mother.SetState(new MemoryStreamStateReader(voice.ToArray()));
        DialogueManager.Instance.SetState(new MemoryStreamStateReader(saved.ToArray()));
        // Loading alone shows nothing. The subtitle returns with the next frame.
        ShouldShow("");
        game.StepFrames(1);
        ShouldShow("Sleep");
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    [Fact]
    public void Subtitle_disappears_when_the_speaker_starts_the_next_clip()
    {
        var speaker = Build(1, static () =>
        {
            // Created first, so that the dialogue manager is updated before the speaker in each frame.
            DialogueManager.EnsureExistence();
            return Audio.Sounds.Source<SubtitledAudioSequence>(0f,
                Audio.Sounds.Clip(0f, Sound.Rate, "Greeting"), Audio.Sounds.Clip(0f, 5 * Sound.Rate, "Nothing"));
        });
        speaker.Play();
        game.Step(0.8);
        ShouldShow("Sleep");
        // One long frame crosses from the first clip, 1 second long, into the second. The
        // greeting's subtitle is timed to 2 seconds, so it would outlast its clip if only the time
        // were checked.
        game.StepFrames(1, frame: 0.6);
        game.Step(0.8);
        Assert.Equal("Nothing", speaker.ClipName);
        ShouldShow("");
    }

    [Fact]
    public void Subtitle_disappears_when_an_event_in_its_clip_starts_another_clip()
    {
        var speaker = Build(1, static () => Audio.Sounds.Source<SubtitledAudioSource>(0f,
            Audio.Sounds.Clip(0f, 5 * Sound.Rate, "Cue"), Audio.Sounds.Clip(0f, 5 * Sound.Rate, "Nothing")));
        // The event and the text belong to the same entry, so the clip changes while that entry is
        // being handled. At 1.5 seconds its time range would still apply.
        DialogueManager.Instance.AddSubscriber(() => speaker.Play(1), DialogueEvent.SpiderlingEvent);
        speaker.Play(0);
        game.Step(1.5);
        Assert.Equal("Nothing", speaker.ClipName);
        ShouldShow("");
    }

    /// <summary>
    /// Creates the display before the speakers, makes sure the manager exists, and steps one frame
    /// so that tests start from a running scene.
    /// </summary>
    private T Build<T>(int linesShown, Func<T> room)
    {
        var parts = game.Build(() =>
        {
            Display(linesShown);
            return room();
        });
        IngameUIManager.EnsureExistence();
        game.StepFrames(1);
        return parts;
    }

    private static SubtitledAudioSource Speaker(float priority, string voice)
    {
        // The clip's name selects the subtitle file, and its 5 seconds outlast every entry.
        var source = Audio.Sounds.Source<SubtitledAudioSource>(0f, Audio.Sounds.Clip(0f, 5 * Sound.Rate, voice));
        source.priority = priority;
        return source;
    }

    /// <summary>
    /// Builds a manager with the given number of lines, each with one text element, and points the
    /// lines field at them. A second call makes ShouldShow read the newer display.
    /// </summary>
    private void Display(int count)
    {
        var display = new SceneObject("Display").Add<IngameUIManager>();
        lines = new SceneObject("Subtitles").Add<SubtitleContainer>();
        lines.Transform.SetParent(display.Transform);
        lines.subtitles = new SubtitleText[count];
        for (var i = 0; i < count; i++)
        {
            var text = new SceneObject("Line", typeof(RectTransform)).Add<TextElement>();
            text.Transform.SetParent(lines.Transform);
            (lines.subtitles[i] = text.Object.Add<SubtitleText>())!.texts = [text];
        }
    }

    /// <summary>
    /// The number of lines must match as well. A line without text counts as empty.
    /// </summary>
    private void ShouldShow(params string[] expected) =>
        Assert.Equal(expected, Array.ConvertAll(lines.subtitles, static line => line!.Text ?? ""));
}
