/*
 * Hides blinking objects in the middle of a blink and checks that they are open at once and blink
 * again when shown. The same check runs on a lamp, which closes by disabling its renderer, and on
 * a face, which closes through a blend shape weight.
 */
using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Effects;

public sealed class BlinkTests
{
    [Fact]
    public void Eyes_are_open_again_after_being_hidden_during_a_blink()
    {
        using var game = new SteppedGame();
        var (lamp, face) = game.Build(static () => (MakeLamp(), MakeFace()));
        AssertBlinks(lamp.Object, () => !lamp.Enabled);
        AssertBlinks(face.Object, () => face.GetBlendShapeWeight(0) > 50f);

        void AssertBlinks(SceneObject eyes, Func<bool> areClosed)
        {
            for (var times = 0; times < 3; times++)
            {
                // Waits at most 180 frames. The loop also ends when no blink comes, so the
                // assertion after it tells the cases apart.
                for (var frames = 0; frames < 180 && !areClosed(); frames++) game.StepFrames(1);
                Assert.True(areClosed());
                eyes.SetActive(false);
                // No frame runs in between, so hiding itself must reset the blink.
                Assert.False(areClosed());
                game.Step(0.5);
                eyes.SetActive(true);
            }
        }
    }

    private static MeshRenderer MakeLamp()
    {
        var lamp = new SceneObject("Lamp").Add<MeshRenderer>();
        var blink = lamp.Object.Add<MeshRendererBlink>();
        (blink.timeBetweenBlinks, blink.blinkTime) = (1f, 5f);
        return lamp;
    }

    private static SkinnedRenderer MakeFace()
    {
        var mesh = new Mesh { Vertices = new Vector3[3] };
        mesh.AddBlendShape(new BlendShape("Closed", new Vector3[3]));
        var face = new SceneObject("Face").Add<SkinnedRenderer>();
        face.SharedMesh = mesh;
        var blink = face.Object.Add<BlendShapeBlink>();
        (blink.timeBetweenBlinks, blink.blinkSpeed) = (1f, 5f);
        // Rises to 1 halfway and falls back to 0, so the weight passes the 50 that counts as
        // closed.
        blink.blinkCurve = new Curve(new CurveKey(0f, 0f), new CurveKey(0.5f, 1f), new CurveKey(1f, 0f));
        return face;
    }
}
