using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Saves rows of frames of the hero's actions with all effects in "pictures", to be judged by eye.</summary>
public sealed class HeroActionTests : IDisposable
{
    private const int Count = 12;
    private readonly SteppedGame game = new(new SdlWindow("Film", new Vector2Int(200, 170)));

    private SceneObject template = null!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Rendering_the_heros_actions_logs_no_errors()
    {
        WholeGame.LaunchWithoutLevel(game);
        template = WholeGame.Open(game, "characters").Get<SceneObject>("Characters/Hero")!;
        var (tap, away) = (Press.Blow, new Vector3(1.5f, 0f, 0f));
        var sheet = Picture.Sheet(
            Film(away, 0.04, 3, static _ => { }, [.. Press.Tap(0, tap), .. Press.Tap(0.28, tap)]),
            Film(away + Vector3.Right * 0.7f, 0.56, 2, static _ => { },
                [.. Press.Tap(0, tap), .. Press.Tap(0.28, tap), .. Press.Tap(0.56, tap)]),
            Film(away, 1.3, 3, static _ => { }, [new(0, tap, true), new(1.6, tap, false)]),
            Film(away * 4f, 0, 3, static _ => { }, [.. Press.Tap(0, Press.Dart)]),
            Film(away, 0, 2, static time => PlayerManager.Health!.Hit(time == 0 ? 1 : 0), []),
            Film(away, 0, 5, static time => PlayerManager.Health!.Hit(time == 0 ? 9 : 0), []));
        sheet.Save("hero-film");
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    private Figure Hero()
    {
        var hero = template.Copy();
        return new Figure(hero, hero.GetInChildren<SkinnedRenderer>()!, hero.Get<Animator>()!);
    }

    /// <summary>
    /// Records frames of a scene from the given time in seconds on. <paramref name="every"/> is the interval in frames. The scene itself
    /// starts one second earlier.
    /// </summary>
    private Picture[] Film(Vector3 foe, double from, int every, Action<double> script, Press[] orders)
    {
        Camera camera = null!;
        Figure hero = null!;
        Scenes.Build("Film", () =>
        {
            var ground = new PracticeGround(Hero, foe);
            hero = ground.Hero;
            hero.Object.Transform.Rotation = Quaternion.Euler(0f, 90f, 0f);
            ground.Dummies[0].Show();
            camera = ground.Eye;
            (camera.Orthographic, camera.OrthographicSize, camera.Near, camera.Far) = (true, 1.7f, 1f, 90f);
            camera.Transform.SetPlacement(Views.PlaceFor(new Vector3(Math.Min(foe.x * 0.55f, 1.3f), 0.6f, 0f)), Views.Rotation);
            camera.Object.Add<PostLayer>().AntiAliasing = AntiAliasing.Smaa;
        });
        var waiting = new Queue<Press>(orders.OrderBy(static order => order.At));
        var shots = new List<Picture>();
        for (var frame = -60; shots.Count < Count; frame++)
        {
            Press.Give(game, waiting, frame / 60.0);
            if (frame == 0) script(0);
            var isSeen = frame >= from * 60 - 1e-6 && (frame - (int)(from * 60)) % every == 0;
            camera.Enabled = isSeen;
            game.StepFrames(1);
            if (isSeen) shots.Add(Picture.OfScreen());
        }

        return [.. shots];
    }
}
