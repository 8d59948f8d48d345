using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Content.Tests;

/// <summary>A lawn with a hero and the meadow's beats, for those who want to fight there.</summary>
internal sealed class Arena : IDisposable
{
    public const double Beat = 0.72;
    private const int Beats = 48;

    private readonly Bundle characters;

    public Arena(GameWindow? window = null, int seed = 1, float halfHeight = 6f)
    {
        Game = new SteppedGame(window);
        SharedRandom.Seed(seed);
        WholeGame.LaunchWithoutLevel(Game);
        WholeGame.Open(Game, "shared");
        characters = WholeGame.Open(Game, "characters");
        Tune();
        Hero = Game.Build(() =>
        {
            var lawn = new Scenery(Palette.Meadow);
            lawn.Floor("Lawn", new Vector3(-8f, -1f, -6f), new Vector3(8f, 0f, 6f), lawn.Palette.Ground);
            lawn.Walk("Lawn", -8f, -6f, 8f, 6f, 0f);
            lawn.Eye(new Vector3(0f, 0.4f, 0f), halfHeight);
            lawn.Finish();
            Band = MakeBand();
            return MakeHero();
        });
        Band.Play();
        Game.StepFrames(2);
    }

    public SteppedGame Game { get; }
    public SceneObject Hero { get; }
    public SubtitledAudioSource Band { get; private set; } = null!;

    /// <summary>Seconds between a moment on the sound's clock and the beat next to it; below 0 it came too early.</summary>
    public double BesideBeat(double moment)
    {
        var now = Band.CachedTime + (moment - Sound.Clock);
        return now - Math.Round(now / Beat) * Beat;
    }

    public T Template<T>(string name) where T : Component => characters.Get<SceneObject>($"Characters/{name}")!.Get<T>()!;

    public Spider LetDown(string kind, Vector3 place)
    {
        var spider = PoolManager.Allocate(Template<Spider>(kind), place)!;
        spider.Activate();
        return spider;
    }

    /// <summary>Leaves a row of pictures in "pictures", to be judged by eye.</summary>
    public void Film(string name, int columns, int rows, double every)
    {
        var strip = new FilmStrip(columns, rows, new Vector2Int(420, 300));
        while (!strip.IsFull)
        {
            strip.Take();
            Game.Step(every);
        }

        strip.Save(name);
    }

    public void Dispose() => Game.Dispose();

    private static SubtitledAudioSource MakeBand()
    {
        var band = new SceneObject("Band").Add<SubtitledAudioSource>();
        band.Identifier = 1;
        var silence = new AudioClip("Lawn", new float[(int)Math.Round(Beats * Beat * Sound.Rate)], 1, Sound.Rate);
        band.prioritizedClips = new PrioritizedAudioClipCollection(new PrioritizedAudioClip(silence, 0f));
        band.Loop = true;
        return band;
    }

    private static SceneObject MakeHero()
    {
        var hero = Cast.Hero().Object;
        if (hero.Get<PlayerFight>() is null) hero.Add<PlayerFight>();
        if (hero.Get<PlayerHealth>() is null) hero.Add<PlayerHealth>();
        return hero;
    }

    private static void Tune()
    {
        var entries = Enumerable.Range(0, Beats + 6).Select(static beat => new Srt.Entry(beat, (float)(beat * Beat), null, [],
            beat % 4 == 0 ? [DialogueEvent.SpiderlingEvent, DialogueEvent.TentacleBeat] : [DialogueEvent.SpiderlingEvent]));
        Resources.Provide("Dialogue/Srt/Lawn", new TextAsset(string.Concat(entries.Select(static entry => entry.ToSRTEntry()))));
    }
}
