/*
 * Checks that nine image effects visibly change a rendered picture, and that the picture returns
 * to its former state once they are off. The test builds one small scene, stops time and takes a
 * plain picture as the reference. `Through` runs the cycle of switching on, comparing, switching
 * off and comparing again; `Over` feeds it settings of the main post-processing volume, and
 * `Before` feeds it components added to the camera. The effects share one game, so a change left
 * behind by one would distort the comparisons after it.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Rendering;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests effects that change the whole image, one after the other. The sheet "gallery-lenses" shows all results.</summary>
public sealed class ScreenEffectTests
{
    private static Camera Eye => CameraManager.Camera!;

    [Fact]
    public void Screen_effect_is_visible_only_while_it_is_enabled()
    {
        var window = new ShutteredWindow(new SdlWindow("Lenses", new Vector2Int(480, 270)));
        using var game = new SteppedGame(window);
        WholeGame.LaunchWithoutLevel(game);
        game.Build(static () =>
        {
            var stage = new Scenery(Palette.Dusk);
            stage.Floor("Stage", new Vector3(-9f, -1f, -5f), new Vector3(9f, 0f, 9f), stage.Palette.Ground);
            stage.House("House", new Vector3(-3f, 0f, 2f), 6f, new Vector3(2.4f, 2.2f, 2f), 0);
            stage.Tree(new Vector3(3.4f, 0f, 2f), 1f, stage.Palette.LeavesAccent);
            stage.Lantern(new Vector3(0.6f, 0f, 0f));
            stage.Eye(new Vector3(0f, 0.8f, 0.5f), 3.2f);
            stage.Finish();
            Vimbrel.Tests.Kit.Numbering.Number();
            return stage;
        });
        game.Step(1.0);
        // Time is stopped, so that only the effect changes the image.
        Time.Scale = 0f;
        var plain = Take();
        var shown = new List<Picture> { plain };
        var without = new List<string>();

        Over<VimbrelPostGlow>(static glow => glow.intensity.Override(9f), static glow => glow.intensity.Override(3f));
        Over<VimbrelPostGreyscale>(static grey => grey.greyScaleIntensity.Override(1f),
            static grey => grey.greyScaleIntensity.Override(0f));
        // The roles are swapped here: "on" deactivates the component and "off" activates it. The
        // comparison therefore relies on the plain picture already showing its influence.
        Over<VimbrelPostLUT>(static glaze => glaze.active = false, static glaze => glaze.active = true);
        var front = CameraManager.FrontGlobalPostProcessVolume!.Profile!;
        // Calls `Through` directly because the vignette is set in the front volume, whereas `Over`
        // works on the main one.
        Through(nameof(VimbrelPostVignette), () => Set(front, 1f), () => Set(front, 0f));
        Over<VimbrelPostDarknessLight>(dark => Darken(dark, 0.9f), static dark => Darken(dark, 0f));

        Before<ColorCorrectionMultiLookup>(static lens =>
        {
            Use(lens, "Effects/ColorLookup");
            lens.lookupTexture = Sepia();
        });
        Before<W03DarknessLightCaster>(static lens =>
        {
            Use(lens, "Effects/DarknessLight");
            (lens.lookupTexture, lens.darknessFactor, lens.activeScenes) = (Sepia(), 0.8f, [SceneManager.Scene]);
        });
        Before<ShaderImageEffect>(static lens =>
        {
            lens.material = new Material("Hidden/VimbrelPostVignette");
            lens.material.SetTexture("_Vignette", front().vignetteTexture.value);
            lens.copySourceToMainTex = true;
            (lens.type, lens.cameraEvent) = (ImageEffectType.Vignette, CameraEvent.AfterImageEffects);

            // A static lambda can't capture the local variable `front`, so this function of the
            // same name looks up the profile again.
            static VimbrelPostVignette front() => CameraManager.FrontGlobalPostProcessVolume!.Profile!.Add<VimbrelPostVignette>();
        });
        Before<PostProcessDepthGrayscale>(static lens => lens.mat = new Material("Effects/DepthGreyscale"));

        // The plain picture and nine effects make ten pictures, hence two rows of five. The sheet
        // is saved before the assertions, so that it exists even when they fail.
        Picture.Sheet([.. shown.Chunk(5)]).Save("gallery-lenses");
        Assert.True(without.Count == 0, $"These effects aren't visible: {string.Join(", ", without)}.");
        Assert.Equal("", string.Join('\n', game.Log.Where(static entry => entry.Level != LogLevel.Info)));

        Picture Take()
        {
            game.StepFrames(1);
            return Picture.OfScreen();
        }

        // Collects failures in `without` instead of asserting, so that one invisible effect
        // doesn't keep the others from being tested. Two frames pass after each switch, one here
        // and one in `Take`.
        void Through(string name, Action on, Action off)
        {
            on();
            game.StepFrames(1);
            shown.Add(Take());
            if (shown[^1].Difference(plain) < 0.01) without.Add(name);
            off();
            game.StepFrames(1);
            // The limit is stricter than the 0.01 above, because the next effect is compared with
            // the same plain picture and needs a restored scene.
            if (Take().Difference(plain) > 0.002) without.Add($"the plain picture after {name}");
        }

        void Over<T>(Action<T> on, Action<T> off) where T : PostEffect, new()
        {
            var effect = CameraManager.MainGlobalPostProcessVolume!.Profile!.Add<T>();
            Through(typeof(T).Name, () => on(effect), () => off(effect));
        }

        void Before<T>(Action<T> fit) where T : Component, new()
        {
            // Shared by both actions: the first assigns it and the second destroys it. It can't be
            // null there, since `Through` calls `on` before `off`.
            T? lens = null;
            Through(typeof(T).Name, () =>
            {
                // Inactive meanwhile, so that the component is configured before its activation.
                Eye.Object.SetActive(false);
                fit(lens = Eye.Object.Add<T>());
                Eye.Object.SetActive(true);
            }, () => lens!.Destroy());
        }
    }

    private static void Set(PostProfile profile, float hurt) => profile.Add<VimbrelPostVignette>().hurtFactor.Override(hurt);

    private static void Darken(VimbrelPostDarknessLight dark, float factor)
    {
        dark.enabled.Override(factor > 0f);
        dark.darknessFactor.Override(factor);
    }

    private static void Use(ShaderImageEffectCommandBuffer lens, string shader)
    {
        (lens.material, lens.copyScreenBufferToMainTexture) = (new ShaderOrMaterial(Shader.Find(shader)), true);
        lens.camera = lens.Get<Camera>();
        lens.cameraEvent = CameraEvent.AfterImageEffects;
    }

    private static Texture3D Sepia()
    {
        const int size = 8;
        var texels = new Color32[size * size * size];
        for (var i = 0; i < texels.Length; i++)
        {
            // The index counts x fastest, then y, then z, and the weights add up to 1. For
            // example, i = 7 is x = 7, y = 0, z = 0, so grey is 7 * 0.3 / 7 = 0.3 and the texel
            // becomes (0.33, 0.258, 0.186).
            var grey = (i % size * 0.3f + i / size % size * 0.6f + i / (size * size) * 0.1f) / (size - 1f);
            texels[i] = new Color(grey * 1.1f, grey * 0.86f, grey * 0.62f);
        }

        var cube = new Texture3D(size, size, size);
        cube.SetPixels(texels);
        return cube;
    }
}
