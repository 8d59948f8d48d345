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

/// <summary>What holds for every saved component, also for those that are yet to be written.</summary>
public sealed class EverySavedPartTests
{
    // A gauge copies the pieces of which it is made, and here all would be the part itself: the display's own tests have whole ones.
    private static readonly Type[] Parts = [.. new[] { typeof(StateBehaviour), typeof(SaveManager) }
        .SelectMany(static known => known.Assembly.GetTypes())
        .Where(static type => type.IsSubclassOf(typeof(StateBehaviour)) && !type.IsAbstract && !type.IsSubclassOf(typeof(BarUI)))];

    /// <summary>Something that can be added, for kinds that stand for many.</summary>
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
    public void It_reads_what_it_wrote_and_survives_what_it_did_not(string name)
    {
        using var game = new SteppedGame();
        var part = game.Build(() =>
            Equip((StateBehaviour)new SceneObject("Part", typeof(RectTransform)).Add(Parts.Single(type => type.FullName == name))));
        game.StepFrames(3);
        // On the move it would come back at rest.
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

            // The hero is brought back: nothing is left of what the damage did.
            Snapshot.Read(part, saved);
            if (part is not ControlledRenderer) Assert.Equal(saved, Snapshot.Write(part));
        }

        Assert.DoesNotContain(game.Log, static entry => entry.Message.Contains("Exception", StringComparison.Ordinal));
    }

    /// <summary>A few wrong bytes in a block that is cut off or goes on with nonsense.</summary>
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

    /// <summary>Gives a component whatever it stands for, on the same object, and that what it needs in turn.</summary>
    private static void Fill(Component part, object? holder = null)
    {
        holder ??= part;
        foreach (var field in holder.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
        {
            if (field.FieldType.Name == "Settings" || field.FieldType.Name.EndsWith("Setup", StringComparison.Ordinal))
                Fill(part, field.GetValue(holder));
            if (!field.FieldType.IsSubclassOf(typeof(Component)) || field.GetValue(holder) is not null) continue;
            // A copy of its own object would make copies for ever.
            if (field.Name.EndsWith("Template", StringComparison.Ordinal)) continue;
            var wanted = OneOf.GetValueOrDefault(field.FieldType, field.FieldType);
            if (part.Object.Get(wanted) is null) Fill(part.Object.Add(wanted));
            field.SetValue(holder, part.Object.Get(wanted));
        }
    }
}
