using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class IdentifierFileTests
{
    [Fact]
    public void An_object_inserted_into_a_scene_changes_no_other_identifier()
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "identifiers.txt");

        Assert.Equal(["Door 1", "Lamp 2", "Lamp 3"], Build("Door", "Lamp", "Lamp"));
        Assert.Equal(["Gate 4", "Door 1", "Lamp 2", "Lamp 3"], Build("Gate", "Door", "Lamp", "Lamp"));
        // What is gone leaves its number to the next new one.
        Assert.Equal(["Gate 4", "Lamp 2", "Lamp 3"], Build("Gate", "Lamp", "Lamp"));
        Assert.Equal(["Gate 4", "Lamp 2", "Chest 1", "Lamp 3", "Table 5"], Build("Gate", "Lamp", "Chest", "Lamp", "Table"));

        foreach (var damaged in new[] { "Hall\t0\tDoor", "Hall\t1\tDoor\nHall\t1\tLamp", "nonsense" })
        {
            File.WriteAllText(path, damaged);
            Assert.Throws<FormatException>(() => new IdentifierFile(path));
        }

        IEnumerable<string> Build(params string[] names)
        {
            var file = new IdentifierFile(path);
            var given = new List<string>();
            var roots = names.Select(name => Templates.Make(() => new SceneObject(name))).ToList();
            file.Assign("Hall", roots, component => component is Transform, (component, number) => given.Add(FormattableString.Invariant($"{component.Name} {number}")));
            file.Save();
            return given;
        }
    }
}
