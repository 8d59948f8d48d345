using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

/// <summary>Tests that apply to every saved component. New components are found automatically.</summary>
public sealed class EverySavedComponentTests
{
    // Gauges of the user interface are excluded and have their own tests. A gauge copies the parts assigned to it, and this test would
    // assign the gauge to itself as a part.
    private static readonly Type[] Parts = [.. new[] { typeof(StateBehaviour), typeof(SaveManager) }
        .SelectMany(static known => known.Assembly.GetTypes())
        .Where(static type => type.IsSubclassOf(typeof(StateBehaviour)) && !type.IsAbstract && !type.IsSubclassOf(typeof(BarUI)))];

    /// <summary>Concrete component types that replace abstract base classes.</summary>
    private static readonly Dictionary<Type, Type> OneOf = new()
    {
        [typeof(Collider)] = typeof(BoxCollider),
        [typeof(ControlledRenderer)] = typeof(QuenbyCore.Identifiable.ControlledMeshRenderer),
        [typeof(Graphic)] = typeof(Image),
        [typeof(Renderer)] = typeof(MeshRenderer),
        [typeof(Useable)] = typeof(UseableObject),
    };

    public static TheoryData<string> Names => [.. Parts.Select(static type => type.FullName!)];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_saved_component_is_unchanged_after_loading(string name)
    {
        using var game = new SteppedGame();
        var part = game.Build(() =>
            Equip((StateBehaviour)new SceneObject("Part", typeof(RectTransform)).Add(Parts.Single(type => type.FullName == name))));
        game.StepFrames(3);
        // The camera's movement isn't saved, so it must be at rest for the comparison.
        (part as CameraController)?.Warp();
        var saved = Snapshot.Write(part);
        Snapshot.Read(part, saved);
        Assert.Equal(saved, Snapshot.Write(part));

        var random = new Random(5);
        for (var i = 0; i < 100; i++)
        {
            var lines = game.Log.Count;
            part.SetState(new BinaryStateReader(new MemoryStream(Damage(saved, random))));
            Assert.True(game.Log.Count - lines < 600, "A few wrong bytes fill the log.");
            game.StepFrames(1);

            // Loads the intact state again, as after the hero's death. Nothing of the damaged state may remain.
            Snapshot.Read(part, saved);
            if (part is not ControlledRenderer) Assert.Equal(saved, Snapshot.Write(part));
        }

        Assert.DoesNotContain(game.Log, static entry => entry.Message.Contains("Exception", StringComparison.Ordinal));
    }

    /// <summary>Returns a state with a few wrong bytes that is cut off or followed by random data.</summary>
    private static byte[] Damage(byte[] saved, Random random)
    {
        var block = new byte[random.Next(1, 120)];
        random.NextBytes(block);
        saved.AsSpan(0, Math.Min(saved.Length, block.Length)).CopyTo(block);
        for (var wrong = random.Next(4); wrong > 0; wrong--) block[random.Next(block.Length)] = (byte)random.Next(256);
        return block;
    }

    private static StateBehaviour Equip(StateBehaviour part)
    {
        part.Identifier = 7;
        new SceneObject("Scenes").Add<SceneManager>().sceneMappings = Content.SceneMappings.All;
        Fill(part);
        return part;
    }

    /// <summary>
    /// Fills a component's empty fields that refer to other components. These are added to the same object, and their fields are filled,
    /// too.
    /// </summary>
    private static void Fill(Component part, object? holder = null)
    {
        holder ??= part;
        foreach (var field in holder.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
        {
            if (field.FieldType.Name == "Settings" || field.FieldType.Name.EndsWith("Setup", StringComparison.Ordinal))
                Fill(part, field.GetValue(holder));
            if (!field.FieldType.IsSubclassOf(typeof(Component)) || field.GetValue(holder) is not null) continue;
            // Template fields stay empty, because a component that copies its own object would create copies endlessly.
            if (field.Name.EndsWith("Template", StringComparison.Ordinal)) continue;
            var wanted = OneOf.GetValueOrDefault(field.FieldType, field.FieldType);
            if (part.Object.Get(wanted) is null) Fill(part.Object.Add(wanted));
            field.SetValue(holder, part.Object.Get(wanted));
        }
    }
}
