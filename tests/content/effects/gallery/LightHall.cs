/*
 * Fills stands for effects that change material colours, shader values or textures. Block and
 * Picture make the surfaces, and Paint turns a function of pixel coordinates into the images for
 * them. Effects that wait for a ping or a target value get it from a repeating call, which mostly
 * picks the direction from whether its count is even. The others run by themselves or apply one
 * setting. The repeat intervals are longer than the fades they start, so a change can finish
 * before the next one begins.
 */
using System;
using Engine;

namespace Vimbrel.Content.Tests;

/// <summary>The part of the effect gallery with objects that change their colour, glow or texture.</summary>
internal static class LightHall
{
    public static void Furnish(Hall hall)
    {
        hall.Stand(nameof(LightFlickerPingable), static root =>
        {
            // The renderer is kept because it is both the flicker's own object and its only
            // affected material holder.
            var lamp = Block(root, Things.Cream);
            var flicker = lamp.Object.Add<LightFlickerPingable>();
            (flicker.affectedMaterials, flicker.lightEnableDuration, flicker.lightDisableDuration) = ([lamp], 0.2f, 0.2f);
            (flicker.lightFlickerCurve, flicker.socketLightFlickerLength, flicker.socketNoFlickerMin) = (Things.Hill, 0.3f, 0.1f);
            flicker.socketNoFlickerMax = 0.2f;
            // Counts 0, 1, 2 send true, false, true, so the lamp is asked to switch every 0.6 s,
            // well after the 0.2 s it is given to turn on or off.
            root.Every(0.6f, times => flicker.AppearPinged(null, new PingParameter(times % 2 == 0)));
        });
        hall.Stand(nameof(MaterialCurvePingable), static root =>
        {
            // The component sits on the stand's root and reaches the block only through its
            // renderers list, unlike effects that are added to the block itself.
            var curve = root.Object.Add<MaterialCurvePingable>();
            (curve.renderers, curve.durationIn, curve.durationOut) = ([Block(root, Things.Blue)], 0.5f, 0.5f);
            // The starting colour equals the block's paint, so the first fade begins without a
            // jump.
            curve.interpolations = [new() { variable = "_Color", fromColor = Things.Blue, toColor = Things.Red }];
            root.Every(0.6f, times => curve.AppearPinged(null, new PingParameter(times % 2 == 0)));
        });
        hall.Stand(nameof(RendererFloatCurvePingable), static root =>
        {
            var curve = Block(root, Things.Gold).Object.Add<RendererFloatCurvePingable>();
            (curve.variableName, curve.durationIn, curve.durationOut) = ("_Overlay", 0.4f, 0.4f);
            root.Every(0.5f, times => curve.AppearPinged(null, new PingParameter(times % 2 == 0)));
        });
        hall.Stand(nameof(MaterialVariableAnimator), static root =>
        {
            var animator = Block(root, Things.Blue).Object.Add<MaterialVariableAnimator>();
            (animator.materialVariable, animator.variableName) = (MaterialVariableAnimator.MaterialVariable.Color, "_Color");
            (animator.startColor, animator.endColor, animator.animationCurve) = (Things.Blue, Things.Gold, Things.Hill);
        });
        hall.Stand(nameof(GlowAmountAnimation), static root =>
        {
            var glow = Block(root, Things.Red).Object.Add<GlowAmountAnimation>();
            (glow.glowCurve, glow.IsActive) = (Things.Waves(), true);
        });

        hall.Stand(nameof(ShaderFloatLerp), static root =>
        {
            // The minimum is 1 and the maximum 0.2, so the range runs downwards on purpose of the
            // fade: raising the target from 0 to 1 moves from the first value towards the second.
            var fade = root.Object.Add<ShaderFloatLerp>();
            (fade.renderer, fade.shaderProperty, fade.minValue, fade.maxValue) = (Block(root, Things.Cream), "_Opacity", 1f, 0.2f);
            (fade.durationIn, fade.durationOut) = (0.6f, 0.6f);
            root.Every(0.7f, times => fade.SetTargetT(times % 2 == 0 ? 1f : 0f));
        });
        hall.Stand(nameof(RotationsToShader), static root =>
        {
            // The wheel stands 0.7 in front of the belt, on the side its normals face, so both
            // stay in view.
            var wheel = root.Star(new Vector3(0f, 0.1f, -0.7f), 0.4f, Things.Red);
            wheel.Add<Rotater>().rotate = new Vector3(0f, 5f, 0f);
            var belt = Picture(root, Stripes());
            // The wheel's own turning is the input and the belt's material the output. Without the
            // Rotater above, nothing here would turn the wheel and the stripes would have no cause
            // to move.
            var drive = wheel.Add<RotationsToShader>();
            (drive.objectWithMat, drive.shaderSpeed) = (belt.Transform, 360f);
        });
        hall.Stand(nameof(SpriteSheetTextureSetter), static root =>
        {
            // Each quarter of the image has its own colour, so a picture shows at once which of
            // the 2 by 2 tiles was selected. The tile stays fixed, hence no check for movement,
            // but the stand must still differ from the closed hall.
            var sheet = root.Object.Add<SpriteSheetTextureSetter>();
            (sheet.renderer, sheet.xAmount, sheet.yAmount, sheet.selected) = (Picture(root, Quarters()), 2, 2, new Vector2(1f, 0f));
        }, moves: false);
        hall.Stand(nameof(TentacleEyeAnimation), static root =>
        {
            var face = root.Face();
            var eye = new Material("Level/Paper");
            eye.SetTexture("_MainTex2", Quarters());
            // The eye material goes into the second slot and the face keeps its first. Swapping
            // them would put the eye's texture on the first part of the mesh.
            face.SharedMaterials = [face.SharedMaterial!, eye];
            var look = face.Object.Add<TentacleEyeAnimation>();
            (look.xCurve, look.yCurve) = (Things.Waves(), Things.Waves(1.3f));
        });
        hall.Stand(nameof(ElevatorDiscardSetter), static root =>
        {
            var shaft = Block(root, Things.Blue).Object.Add<ElevatorDiscardSetter>();
            // The mark lies 0.7 above the root, less than the block's height of 1.1.
            shaft.discardHeight = root.Point(new Vector3(0f, 0.7f, 0f));
        }, moves: false);

        hall.Stand(nameof(GlobalShaderVariablePingable), static root =>
        {
            var shaft = Picture(root, null);
            // This replaces the paper material from Picture, which is why no image is passed.
            shaft.SharedMaterial = new Material("Level/LightColumn") { Color = Things.Gold.WithAlpha(0.8f) };
            var columns = root.Object.Add<GlobalShaderVariablePingable>();
            (columns.variableName, columns.curve.duration) = ("_GLOBALLIGHTCOLUMNSFACTOR", 0.6f);
            columns.curve.curve = new ExtendedCurve(Things.Hill);
            // The count is ignored because each ping is the same. The curve lasts 0.6 s and the
            // pings come every 0.7 s.
            root.Every(0.7f, _ => columns.AppearPinged(null, new PingParameter()));
        });
        hall.Stand(nameof(TimerGlobalShaderVariablePingable), static root =>
        {
            // The constant argument keeps the blades from depending on a value that changes
            // between runs, so saved images can be compared.
            var random = new RandomSource(3);
            var green = new Material("Level/Grass") { Color = new Color(0.30f, 0.56f, 0.30f) };
            for (var i = 0; i < 40; i++)
            {
                var at = new Vector3(random.Range(-0.8f, 0.8f), 0f, random.Range(-0.8f, 0.8f));
                // The blue is only a filler for Box. All 40 blades then share one green material,
                // so a change to it reaches the whole patch.
                root.Box(at, new Vector3(0.05f, random.Range(0.5f, 1.2f), 0.05f), Things.Blue).Get<MeshRenderer>()!.SharedMaterial = green;
            }

            var gust = root.Object.Add<TimerGlobalShaderVariablePingable>();
            (gust.shaderVariable, gust.maxSpeed, gust.startState) = ("_WINDTIME", 6f, TimerGlobalShaderVariablePingable.MinMax.Max);
        });
        hall.Stand(nameof(SetMaterialPropertyBlock), static root =>
        {
            // The block is painted cream first, so a green block shows that the property block
            // overrides the material's colour.
            var block = Block(root, Things.Cream).Object.Add<SetMaterialPropertyBlock>();
            (block.propertyName, block._color) = ("_Color", new Color(0.45f, 0.70f, 0.35f));
        }, moves: false);
        hall.Stand(nameof(InteractableColorCode), static root =>
        {
            var code = root.Object.Add<InteractableColorCode>();
            (code.model, code.colors) = (Block(root, Things.Cream).Transform, InteractableColorCode.ColorCodes.Green);
        }, moves: false);
        hall.Stand(nameof(CatapultColor), static root =>
        {
            var sign = new Material("Level/Paper");
            // Set before the material is handed over, so the symbol already has this value when
            // the hall opens.
            sign.SetFloat("_ColorLerp", 1f);
            var catapult = root.Object.Add<CatapultColor>();
            (catapult.colors, catapult.symbolMat1) = (CatapultColor.ColorList.red, sign);
            catapult.symbol1Renderers = [root.Star(new Vector3(0f, 0.9f, 0f), 0.7f, Things.Cream).Get<MeshRenderer>()!];
        }, moves: false);
    }

    /// <summary>
    /// Relies on Box adding a MeshRenderer; the null check is only suppressed. Callers get back to
    /// the block through the renderer's Object.
    /// </summary>
    private static MeshRenderer Block(Transform root, Color color) =>
        root.Box(Vector3.Zero, new Vector3(1.1f, 1.1f, 0.8f), color).Get<MeshRenderer>()!;

    /// <summary>Creates an upright sheet with an image.</summary>
    private static MeshRenderer Picture(Transform root, Texture2D? picture)
    {
        // Builds a square of 1.6 by 1.6 whose corners start at the lower left and run clockwise as
        // seen from the side the normals face. The texture coordinates follow the same order, so
        // the image stands upright. A null picture leaves the material without a main texture.
        var sheet = root.Point(default, "Sheet").Object;
        sheet.Add<MeshFilter>().SharedMesh = new Mesh("Sheet")
        {
            Vertices = [new(-0.8f, 0.1f), new(-0.8f, 1.7f), new(0.8f, 1.7f), new(0.8f, 0.1f)],
            Normals = [Vector3.Back, Vector3.Back, Vector3.Back, Vector3.Back],
            Uvs = [new(0f, 0f), new(0f, 1f), new(1f, 1f), new(1f, 0f)],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        var shown = sheet.Add<MeshRenderer>();
        shown.SharedMaterial = new Material("Level/Paper") { MainTexture = picture };
        return shown;
    }

    /// <summary>
    /// Integer division makes stripes 8 pixels wide: x = 7 gives 0 and ink, x = 8 gives 1 and gold.
    /// Eight stripes fit into 64 pixels, so the last is gold and meets ink again when the texture
    /// wraps.
    /// </summary>
    private static Texture2D Stripes() => Paint(static (x, _) => x / 8 % 2 == 0 ? Things.Ink : Things.Gold);

    /// <summary>
    /// The halves at 32 depend on the 64 pixels in Paint. The diamond is centred at (48, 16): at
    /// (59, 16) the distance is 11 and gives ink, at (60, 16) it is 12 and gives gold.
    /// </summary>
    private static Texture2D Quarters() => Paint(static (x, y) => (x < 32, y < 32) switch
    {
        (true, true) => Things.Red,
        (false, true) => Math.Abs(x - 48) + Math.Abs(y - 16) < 12 ? Things.Ink : Things.Gold,
        (true, false) => Things.Blue,
        _ => Things.Cream,
    });

    private static Texture2D Paint(Func<int, int, Color> color)
    {
        var picture = new Texture2D(64, 64);
        for (var y = 0; y < 64; y++)
            for (var x = 0; x < 64; x++) picture.SetPixel(x, y, color(x, y));
        return picture;
    }
}
