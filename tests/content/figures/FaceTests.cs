using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests the lips of speaking characters, and saves close-up images of their faces.</summary>
public sealed class FaceTests
{
    [Fact]
    public void Lips_move_only_while_the_character_speaks()
    {
        var window = new ShutteredWindow(new SdlWindow("Faces", new Vector2Int(640, 480))) { IsShut = true };
        using var game = new SteppedGame(window);
        game.Host.Arguments = ["vimbrel", "W02_L03"];
        WholeGame.Launch();
        new Rehearsal(game).Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "the level has begun");
        var lips = SceneObject.FindFirst<Lips>()!;
        var voice = lips.GetInChildren<SubtitledAudioSource>(includeInactive: true)!;
        Assert.Equal(0f, Open());
        voice.Play();
        var widest = 0f;
        for (var left = voice.ClipLength; left > 0f; left -= 0.05f)
        {
            game.Step(0.05);
            widest = Math.Max(widest, Open());
        }

        Assert.InRange(widest, 20f, 100f);
        game.Step(1);
        Assert.Equal(0f, Open());

        var head = lips.face.Bounds.center + Vector3.Up * lips.face.Bounds.extents.y * 0.45f;
        var eye = new SceneObject("Portrait").Add<Camera>();
        (eye.Orthographic, eye.OrthographicSize, eye.Near, eye.Far, eye.Order) = (true, 0.55f, 0.1f, 8f, 50f);
        var ahead = lips.face.Transform.Forward;
        eye.Transform.SetPlacement(head + ahead * 2f, Quaternion.LookRotation(-ahead, Vector3.Up));
        (window.IsShut, lips.Enabled) = (false, false);
        foreach (var (name, blink, speak) in ((string, float, float)[])[("rests", 0f, 0f), ("blinks", 100f, 0f), ("speaks", 0f, 100f)])
        {
            lips.face.SetBlendShapeWeight(lips.face.SharedMesh!.BlendShapeIndex("Blink"), blink);
            lips.face.SetBlendShapeWeight(lips.shape, speak);
            game.StepFrames(1);
            Picture.OfScreen().Save($"face-{name}");
        }

        float Open() => lips.face.GetBlendShapeWeight(lips.shape);
    }

    [Fact]
    public void Companion_opens_its_mouth_while_speaking()
    {
        var window = new ShutteredWindow(new SdlWindow("Lamp", new Vector2Int(640, 480))) { IsShut = true };
        using var game = new SteppedGame(window);
        WholeGame.Launch("W02_L03");
        new Rehearsal(game).Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "the level has begun");
        var lamp = SceneObject.Find("Companion")!;
        var (face, voice) = (lamp.GetInChildren<SkinnedRenderer>()!, lamp.GetInChildren<SubtitledAudioSource>(includeInactive: true)!);
        var mouth = face.SharedMesh!.BlendShapeIndex("Mouth");
        voice.Play();
        game.Step(0.1);
        Assert.InRange(face.GetBlendShapeWeight(mouth), 20f, 100f);
        var eye = new SceneObject("Portrait").Add<Camera>();
        (eye.Orthographic, eye.OrthographicSize, eye.Near, eye.Far, eye.Order) = (true, 0.4f, 0.1f, 8f, 50f);
        var ahead = face.Transform.Forward;
        eye.Transform.SetPlacement(face.Bounds.center + ahead * 2f, Quaternion.LookRotation(-ahead, Vector3.Up));
        window.IsShut = false;
        game.StepFrames(1);
        Picture.OfScreen().Save("face-lamp");
        window.IsShut = true;
        game.Step(2);
        Assert.Equal(0f, face.GetBlendShapeWeight(mouth));
    }
}
