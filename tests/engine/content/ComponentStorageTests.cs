/*
 * Checks that content survives being written to a bundle and opened again. One test stores an
 * entry per concrete component and asset type, rebuilds the bundle from copies of what was opened
 * and compares the two files byte by byte. The other changes single properties, records what their
 * getters then return and compares that with a copy taken from the opened bundle. Both write the
 * bundle first, then point PackagedData at the folder and open it.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Threading.Tasks;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class ComponentStorageTests
{
    /// <summary>Properties that only have a meaning while the game runs, and aren't stored.</summary>
    private static readonly string[] Passing = ["Tint", "Destination", "Time", "PlaybackTime", "SamplePosition"];

    [Fact]
    public async Task Every_component_and_asset_is_restored_unchanged_from_a_bundle()
    {
        using var game = new SteppedGame();
        var builder = new ContentBuilder();
        var bundle = builder.Bundle("everything");
        // Abstract types and open generics can't be instantiated, and the types of this test
        // assembly are kept out.
        foreach (var type in TypeLookup.Own.Where(type => type is { IsAbstract: false, ContainsGenericParameters: false }
            && type.Assembly != typeof(ComponentStorageTests).Assembly))
        {
            // A transform type is passed to the constructor of its scene object, while other
            // components are added afterwards. This case is tested first so that a transform never
            // reaches the Add branch.
            if (typeof(Transform).IsAssignableFrom(type)) bundle.AddTemplate(type.FullName!, () => new SceneObject(type.FullName!, type));
            else if (typeof(Component).IsAssignableFrom(type))
                bundle.AddTemplate(type.FullName!, () => new SceneObject(type.FullName!).Add(type));
            else if (typeof(DataAsset).IsAssignableFrom(type)) bundle.Add(type.FullName!, DataAsset.Create(type));
        }

        builder.Write(game.Host.DataFolder);
        PackagedData.Initialize(game.Host.DataFolder);
        var opening = PackagedData.OpenBundle("AssetBundles/everything");
        // The frame is stepped between starting and awaiting the task, because an await placed
        // first would hold back the step until the task had ended.
        game.StepFrames(1);
        var stored = (await opening)!;
        var file = Path.Combine(game.Host.DataFolder, "AssetBundles/everything");
        // The second write goes to the same path, so these bytes must be in memory before it.
        var before = File.ReadAllBytes(file);

        var again = new ContentBuilder();
        foreach (var asset in stored.GetAll<EngineObject>())
        {
            if (asset is SceneObject template) again.Bundle("everything").AddTemplate(asset.Name, () => template.Copy());
            else again.Bundle("everything").Add(asset.Name, asset.Copy());
        }

        again.Write(game.Host.DataFolder);
        Assert.Equal(before, File.ReadAllBytes(file));
        Assert.Empty(game.Log);
    }

    [Fact]
    public async Task Component_properties_set_in_a_level_are_restored_from_its_bundle()
    {
        using var game = new SteppedGame();
        var builder = new ContentBuilder();
        var expected = new Dictionary<string, (PropertyInfo Property, object? Value)>();
        var types = typeof(Component).Assembly.GetExportedTypes()
            .Where(static type => type.IsSubclassOf(typeof(Component)) && !type.IsAbstract && !typeof(Transform).IsAssignableFrom(type));
        // Properties declared by Component itself or its bases are skipped. Inherited ones come up
        // again for each concrete type, which is why ReflectedType, not DeclaringType, names the
        // entry and picks the component to add.
        foreach (var property in types.SelectMany(static type => type.GetProperties())
            .Where(static property => property.SetMethod is { IsPublic: true } && property.DeclaringType!.IsSubclassOf(typeof(Component))
                && !Passing.Contains(property.Name)))
        {
            var name = $"{property.ReflectedType!.Name}.{property.Name}";
            builder.Bundle("set").AddTemplate(name, () =>
            {
                var part = new SceneObject(name, typeof(RectTransform)).Add(property.ReflectedType);
                // For text, references and null, Other returns null and the property keeps its
                // default. A float of 0 becomes 0.25 and one of 1 becomes 0.5.
                if (Other(property.GetValue(part)) is { } value) property.SetValue(part, value);
                // Read back after setting, so that a setter which adjusts its input is compared by
                // the value it kept.
                expected[name] = (property, property.GetValue(part));
                return part;
            });
        }

        builder.Write(game.Host.DataFolder);
        PackagedData.Initialize(game.Host.DataFolder);
        var opening = PackagedData.OpenBundle("AssetBundles/set");
        game.StepFrames(1);
        var stored = (await opening)!;
        Assert.All(expected, pair =>
        {
            var (property, value) = pair.Value;
            // Text, other references and null are passed over here; only boxed values such as
            // numbers, enums and vectors are compared.
            if (value is ValueType)
                Assert.Equal(value, property.GetValue(stored.Get<SceneObject>(pair.Key)!.Copy().Get(property.ReflectedType!)));
        });
    }

    /// <summary>Returns a different value of the same type, or null for types that are rarely set.</summary>
    private static object? Other(object? value) => value switch
    {
        bool truth => !truth,
        int number => number + 1,
        float number => number == 0f ? 0.25f : number * 0.5f,
        Vector2 vector => vector + new Vector2(0.25f, 0.25f),
        Vector3 vector => vector + new Vector3(0.25f, 0.25f, 0.25f),
        Color => new Color(0.25f, 0.5f, 0.75f),
        Enum member => Enum.GetValues(member.GetType()).Cast<object>().First(other => !other.Equals(member)),
        _ => null,
    };
}
