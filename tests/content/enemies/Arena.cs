using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Content.Tests;

/// <summary>A lawn with the hero and the beats of the meadow's music, on which tests run fights.</summary>
internal sealed class Arena : IDisposable
{
    public const double Beat = 0.72;
    private const int Beats = 48;

    private readonly ShutteredWindow? window;
    private readonly Bundle characters;
    private readonly float halfHeight;
    private readonly Rehearsal player;

    /// <param name="picture">Size of the images; null to draw nothing.</param>
    /// <param name="halfHeight">Units that an image shows above and below its centre.</param>
    public Arena(Vector2Int? picture = null, int seed = 1, float halfHeight = 6f)
    {
        this.halfHeight = halfHeight;
        if (picture is { } size) window = new ShutteredWindow(new SdlWindow("Arena", size)) { IsShut = true };
        Game = new SteppedGame(window);
        WholeGame.LaunchWithoutLevel(Game);
        WholeGame.Open(Game, "shared");
        WholeGame.Open(Game, "effects");
        characters = WholeGame.Open(Game, "characters");
        Tune();
        Pad = Game.Host.FakeInput.Attach();
        player = new Rehearsal(Game);
        Begin(seed);
    }

    public SteppedGame Game { get; }
    public long Pad { get; }
    public SceneObject Hero { get; private set; } = null!;
    public SubtitledAudioSource Band { get; private set; } = null!;

    /// <summary>The spawner of the spiders in a fight. It also saves them, and can send them away.</summary>
    public SpiderSpawnPingable Spawner { get; private set; } = null!;

    /// <summary>Builds the lawn again, with a new hero and a spawner for the given kinds of spiders.</summary>
    public void Begin(int seed, params string[] kinds)
    {
        // If the hero has died, waits until he is back.
        for (var i = 0; i < 600 && Hero.Exists() && PlayerManager.Health is { Health: 0 }; i++) Game.StepFrames(1);
        SharedRandom.Seed(seed);
        Game.Build(() =>
        {
            var lawn = new Scenery(Palette.Meadow);
            lawn.Floor("Lawn", new Vector3(-8f, -1f, -6f), new Vector3(8f, 0f, 6f), lawn.Palette.Ground);
            lawn.Eye(new Vector3(0f, 0.4f, 0f), halfHeight);
            lawn.Finish();
            Band = MakeBand();
            Spawner = MakeSpawner(kinds);
            Hero = characters.Get<SceneObject>("Characters/Hero")!.Copy();
            return Hero;
        });
        Band.Play();
        Game.StepFrames(2);
    }

    /// <summary>Returns the seconds between a time of the sound clock and the nearest beat; negative if too early.</summary>
    public double BesideBeat(double moment)
    {
        var now = Band.CachedTime + (moment - Sound.Clock);
        return now - Math.Round(now / Beat) * Beat;
    }

    /// <summary>Returns all active components of a type, without pooled ones.</summary>
    public static List<T> All<T>() where T : Component
    {
        var all = new List<T>();
        SceneObject.FindAll(all);
        all.RemoveAll(static one => !one.Object.ActiveInHierarchy);
        return all;
    }

    public T Template<T>(string name) where T : Component => characters.Get<SceneObject>($"Characters/{name}")!.Get<T>()!;

    public Spider LetDown(string kind, Vector3 place)
    {
        var spider = PoolManager.Allocate(Template<Spider>(kind), place)!;
        spider.Activate();
        return spider;
    }

    /// <summary>Creates a rat below the lawn, which surfaces immediately.</summary>
    /// <param name="at">Centre of the area in which the rat digs.</param>
    /// <param name="sneezes">Number of sneezes before the rat digs itself in again.</param>
    /// <param name="rate">Frames per second during the two frames that pass until the hero is detected.</param>
    public Rat Unearth(Vector3 at, int sneezes = 1, int rate = 60)
    {
        var area = new SceneObject("Dig area") { Transform = { Position = at } }.Add<RatDigAreaPingable>();
        (area.Identifier, area.digRadius) = (3, 3.5f);
        var rat = Template<Rat>("Burrower").Copy();
        (rat.Identifier, rat.areas, rat.sneezeCount) = (4, [area], sneezes);
        Game.Step(2.0 / rate, 1.0 / rate);
        area.Triggered = true;
        return rat;
    }

    /// <summary>Creates a tentacle that surfaces somewhere around a position.</summary>
    public Ratacle Plant(short number, Vector3 at, Action<Ratacle>? change = null)
    {
        var tentacle = Template<Ratacle>("Striker").Copy();
        tentacle.Transform.Position = at;
        (tentacle.Identifier, tentacle.useStartPositionAsArea) = (number, true);
        change?.Invoke(tentacle);
        return tentacle;
    }

    public void Ping(PingParameter parameter) => Spawner.Ping(null, parameter, 0f, 0);
    public void LetDown(int count) => Ping(new PingParameter { parameterType = PingParameterType.Int, intParameter = count });

    /// <summary>Lets the hero fight until either all spiders or he is defeated. Returns the duration in seconds.</summary>
    /// <param name="atMost">Time limit in seconds.</param>
    public double Fight(double atMost = 60) => Last(atMost, isOver => new Fighter(player).Fight(0f, 0f, isOver, "an end"));

    /// <summary>Lets the hero stand still, or run along the fence, until the fight is over. Returns the duration in seconds.</summary>
    public double Idle(double atMost = 60, bool runs = false) => Last(atMost, isOver => player.Until(() =>
    {
        player.Steer(runs ? RunAlong(PlayerManager.Position with { y = 0f }) : default);
        return isOver();
    }, "an end", atMost: 61));

    public bool IsFighting => Spawner.ActiveSpiderCount + Spawner.SpiderSpawnCount > 0;

    /// <summary>Saves a sheet with rows of frames in the folder "pictures", to be judged by eye.</summary>
    public void Film(string name, int columns, int rows, double every, Action? beforeFrame = null)
    {
        var strip = new FilmStrip(columns, rows, new Vector2Int(Display.Width, Display.Height));
        while (!strip.IsFull)
        {
            window!.IsShut = false;
            beforeFrame?.Invoke();
            Game.StepFrames(1);
            strip.Take();
            window.IsShut = true;
            for (var passed = 1.0 / 60.0; passed < every - 1.0 / 120.0; passed += 1.0 / 60.0)
            {
                beforeFrame?.Invoke();
                Game.StepFrames(1);
            }
        }

        strip.Save(name);
    }

    /// <summary>Draws frames with the settings for slow machines, and compares the last one with a complete redraw.</summary>
    public KeptScenery Compare(int frames = 8)
    {
        window!.IsShut = false;
        KeptScenery.Begin();
        Game.StepFrames(frames);
        var now = KeptScenery.Compare();
        window.IsShut = true;
        return now;
    }

    public void Dispose() => Game.Dispose();

    /// <summary>
    /// Runs a fight and returns its duration in seconds. The method <paramref name="plays"/> controls the hero until the function that it
    /// receives returns true.
    /// </summary>
    private double Last(double atMost, Action<Func<bool>> plays)
    {
        var frames = -1;
        plays(() => ++frames >= atMost * 60 || !IsFighting || PlayerManager.Health is not { Health: > 0 });
        player.Steer(default);
        return frames / 60.0;
    }

    private static Vector3 RunAlong(Vector3 at)
    {
        var way = Vector3.Cross(Vector3.Up, at).Normalized;
        return (at.Length > 5f ? way - at.Normalized * 0.4f : way + at.Normalized * 0.3f + Vector3.Forward * 0.01f).Normalized;
    }

    private SpiderSpawnPingable MakeSpawner(string[] kinds)
    {
        var place = new SceneObject("Spawner") { Transform = { Position = new Vector3(2f, 0f, 2f) } };
        place.Transform.SetParent(new SceneObject("Encounter").Transform);
        var spawner = place.Add<SpiderSpawnPingable>();
        spawner.Identifier = 2;
        spawner.radius = 3f;
        spawner.spiderTemplates = Array.ConvertAll(kinds, Template<Spider>);
        return spawner;
    }

    private static SubtitledAudioSource MakeBand()
    {
        var band = new SceneObject("Band").Add<SubtitledAudioSource>();
        band.Identifier = 1;
        var silence = new AudioClip("Lawn", new float[(int)Math.Round(Beats * Beat * Sound.Rate)], 1, Sound.Rate);
        band.prioritizedClips = new PrioritizedAudioClipCollection(new PrioritizedAudioClip(silence, 0f));
        band.Loop = true;
        return band;
    }

    private static void Tune()
    {
        var entries = Enumerable.Range(0, Beats + 6).Select(static beat => new Srt.Entry(beat, (float)(beat * Beat), null, [],
            beat % 4 == 0 ? [DialogueEvent.SpiderlingEvent, DialogueEvent.TentacleBeat, DialogueEvent.FearofLossStomp]
                : [DialogueEvent.SpiderlingEvent]));
        Resources.Provide("Dialogue/Srt/Lawn", new TextAsset(string.Concat(entries.Select(static entry => entry.ToSRTEntry()))));
    }
}
