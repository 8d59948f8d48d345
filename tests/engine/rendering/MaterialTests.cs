/*
 * Pins down how materials, the property blocks of renderers and shaders behave. The tests of
 * materials work on values alone, while the two that compile shaders open a real window and read
 * the game's log. Each test builds its own objects, so they can run in any order.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class MaterialTests
{
    [Fact]
    public void Hash_of_a_shader_property_is_the_same_in_every_version_of_the_game()
    {
        // Saves contain these hashes, so they must never change.
        Assert.Equal(766479217, ShaderProperty.Of("_Color"));
        // The property's number is the plain hash of its name, so a change to NameHash changes it
        // too.
        Assert.Equal(NameHash.Of("_MainTex_ST"), ShaderProperty.Of("_MainTex_ST"));
    }

    [Fact]
    public void Setting_one_shader_property_of_a_renderer_keeps_its_other_properties()
    {
        using var game = new SteppedGame();
        var shared = new Material("Level/Paper");
        Renderer renderer = Stage.Box(Vector3.Zero, Vector3.One, Color.White),
            neighbour = Stage.Box(Vector3.Zero, Vector3.One, Color.White);
        renderer.SharedMaterial = neighbour.SharedMaterial = shared;
        PropertyBlock first = new(), second = new();

        renderer.GetPropertyBlock(first);
        first.SetColor("_ExtraColor", Color.Red);
        renderer.SetPropertyBlock(first);
        // Reading the block back before changing it brings the red colour into second, so that
        // writing second keeps both values.
        renderer.GetPropertyBlock(second);
        second.SetFloat("_Stencil", 2f);
        renderer.SetPropertyBlock(second);

        renderer.GetPropertyBlock(first);
        Assert.Equal(Color.Red, first.GetColor("_ExtraColor"));
        Assert.Equal(2, first.GetInt("_Stencil"));
        // The block still holds the red colour here, so this also shows that reading from a
        // renderer without properties empties it.
        neighbour.GetPropertyBlock(first);
        Assert.True(first.IsEmpty);
        Assert.Equal(default, shared.GetColor("_ExtraColor"));
    }

    [Fact]
    public void Changing_the_material_of_a_renderer_does_not_affect_other_objects()
    {
        using var game = new SteppedGame();
        var asset = new Material("Level/Paper") { Name = "Card", Color = Color.Blue };
        var renderer = Stage.Box(Vector3.Zero, Vector3.One, Color.White);
        renderer.SharedMaterials = [asset, asset];

        // Reading Materials gives the renderer its own clones, one for each slot, although both
        // slots held the same asset.
        var own = renderer.Materials;
        own[1]!.Color = Color.Red;
        Assert.Same(own[0], renderer.Material);
        Assert.Equal("Card (Clone)", own[0]!.Name);
        Assert.Equal(Color.Blue, asset.Color);
        Assert.Same(asset, renderer.SharedMaterials[1]);

        // Assigning the asset drops the earlier clone: the next read of Material makes a new one.
        renderer.Material = asset;
        Assert.NotSame(own[0], renderer.Material);
        var last = renderer.Material!;
        renderer.Object.Destroy();
        // The destruction is complete after a frame. It takes the renderer's own clone along, but
        // not the asset that was assigned.
        game.StepFrames(1);
        Assert.False(last.Exists());
        Assert.True(asset.Exists());
    }

    [Fact]
    public void Material_properties_with_the_same_name_but_different_types_are_stored_separately()
    {
        var material = new Material("Level/Paper");
        material.SetVector("_Odd", new Vector4(1f, 2f, 3f, 4f));
        material.SetFloat("_Odd", 0.1f);
        Assert.Equal(new Vector4(1f, 2f, 3f, 4f), material.GetVector("_Odd"));
        Assert.Equal(0.1f, material.GetFloat("_Odd"));
        // 16,777,217 is 2^24 + 1, the first whole number that a float can't hold. Stored as a
        // float, it would come back as 16,777,216.
        material.SetInt("_Odd", 16_777_217);
        Assert.Equal(16_777_217, material.GetInt("_Odd"));
        // Storing values under a name doesn't make it a property of the material.
        Assert.False(material.HasProperty("_Odd"));
        Assert.True(material.HasProperty("_Color"));
        Assert.Equal(new Vector4(1f, 1f, 0f, 0f), material.GetVector("_MainTex_ST"));
        material.Destroy();
        Assert.Throws<System.ObjectDisposedException>(() => material.SetFloat("_Odd", 1f));
    }

    [Fact]
    public void Shader_error_message_states_the_file_and_line()
    {
        using var game = new SteppedGame(new SdlWindow("Shaders", new Vector2Int(64, 64)));
        var shader = Shader.FromText("wrong.glsl",
            "#include \"picture.glsl\"\n#ifndef VERTEX\nvoid main()\n{\n    pixel = nonsense;\n}\n#endif\n");
        Assert.False(shader.IsSupported);
        Assert.Contains("wrong.glsl:5", Assert.Single(game.Log).Message);
    }

    [Fact]
    public void Every_shader_of_the_engine_compiles_without_errors()
    {
        using var game = new SteppedGame(new SdlWindow("Shaders", new Vector2Int(64, 64)));
        // The name is the message of the assertion, so a failure tells which shader is broken.
        foreach (var name in ShaderLibrary.Names) Assert.True(Shader.Find(name)!.IsSupported && Shader.Find(name)!.Check(), name);
        Assert.Empty(game.Log);
    }
}
