using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Reference;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

// Needed because the game has a type with the same name.
using ControlledMeshRenderer = QuenbyCore.Identifiable.ControlledMeshRenderer;

public sealed class ControlledRendererTests
{
    private static readonly int Glow = ShaderProperty.Of("_GlowAmt");
    private static readonly Color Red = new(1f, 0f, 0f);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Changed_materials_are_restored_after_loading(bool sceneIsReloaded)
    {
        using var game = new SteppedGame();
        var lamp = game.Build(MakeLamp);
        game.StepFrames(1);
        var picture = new Texture2D(2, 2) { Name = "Mark" };
        ReferenceManager.GlobalReferences.textures = [null, picture];
        lamp.Materials![1].Color = Red;
        lamp.Materials[1].SetFloat(Glow, 0.75f);
        lamp.Materials[1].MainTexture = picture;
        lamp.Materials[1].MainTextureOffset = new Vector2(0.5f, 0f);
        lamp.Enabled = false;
        var saved = SavedState.Of(lamp);

        if (sceneIsReloaded)
        {
            lamp = game.Build(MakeLamp);
            game.StepFrames(1);
        }
        else
        {
            // Loading must undo changes made after saving.
            lamp.Materials[0].Color = Red;
            lamp.Materials[1].SetFloat(Glow, 0f);
            lamp.Enabled = true;
        }

        saved.LoadInto(lamp);
        var shown = lamp.meshRenderer!.Materials;
        Assert.Equal(Color.White, shown[0]!.Color);
        Assert.Equal(Red, shown[1]!.Color);
        Assert.Equal(0.75f, shown[1]!.GetFloat(Glow));
        Assert.Same(picture, shown[1]!.MainTexture);
        Assert.Equal(new Vector2(0.5f, 0f), lamp.Materials![1].MainTextureOffset);
        Assert.False(lamp.meshRenderer.Enabled);
        Assert.Equal(Color.White, lamp.meshRenderer.SharedMaterials[1]!.Color);
        Assert.DoesNotContain(game.Log, entry => entry.Level == LogLevel.Error);
    }

    [Fact]
    public void Loading_a_save_from_before_a_material_change_restores_the_original_material()
    {
        using var game = new SteppedGame();
        var lamp = game.Build(MakeLamp);
        var untouched = SavedState.Of(lamp);
        Assert.Equal([1, 1, 0, 0, 0, 2], untouched.Bytes);
        lamp.Material!.Color = Red;
        var red = SavedState.Of(lamp);
        for (var death = 0; death < 2; death++)
        {
            red.LoadInto(lamp);
            Assert.Equal(Red, lamp.meshRenderer!.Material!.Color);
            untouched.LoadInto(lamp);
            Assert.Equal(Color.White, lamp.meshRenderer.Material.Color);
        }
    }

    [Fact]
    public void Changing_a_projectors_material_does_not_change_the_shared_asset()
    {
        using var game = new SteppedGame();
        var asset = new Material("Level/Paper") { Color = Color.White };
        var shadow = game.Build(() => MakeShadow(asset));
        Assert.Equal(6, SavedState.Of(shadow).Bytes.Length);
        shadow.Material!.Color = Red;
        shadow.FarClipPlane = 3f;
        shadow.Orthographic = false;
        var saved = SavedState.Of(shadow);
        Assert.Equal(Color.White, asset.Color);

        shadow = game.Build(() => MakeShadow(asset));
        saved.LoadInto(shadow);
        Assert.Equal((Red, 3f, false, true),
            (shadow.projector!.Material!.Color, shadow.projector.Far, shadow.projector.Orthographic, shadow.projector.Enabled));
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(1, true, false)]
    [InlineData(2, true, true)]
    [InlineData(3, true, true)]
    public void Collider_mode_is_restored_after_loading(byte saved, bool isEnabled, bool isTrigger)
    {
        using var game = new SteppedGame();
        var door = new SceneObject("Door").Add<ControlledCollider>();
        door.collider = door.Object.Add<BoxCollider>();
        door.collider.IsTrigger = true;
        SavedState.Write(writer => writer.Write(saved)).LoadInto(door);
        Assert.Equal((isEnabled, isTrigger), (door.collider.Enabled, door.collider.IsTrigger));
        if (saved < 3) Assert.Equal(saved, SavedState.Of(door).Bytes.Last());
    }

    private static ControlledMeshRenderer MakeLamp()
    {
        var lamp = new SceneObject("Lamp").Add<ControlledMeshRenderer>();
        lamp.meshRenderer = lamp.Object.Add<MeshRenderer>();
        lamp.meshRenderer.SharedMaterials = [new Material("Level/Paper") { Color = Color.White },
            new Material("Level/Paper") { Color = Color.White }];
        return lamp;
    }

    private static ControlledProjector MakeShadow(Material material)
    {
        var shadow = new SceneObject("Shadow").Add<ControlledProjector>();
        shadow.projector = shadow.Object.Add<Projector>();
        shadow.projector.Material = material;
        return shadow;
    }
}
