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
    public void An_identifier_belongs_to_one_thing_for_ever()
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "identifiers.txt");

        Assert.Equal(["Door 1", "Lamp 2", "Lamp 3"], Build("Door", "Lamp", "Lamp"));
        Assert.Equal(["Gate 4", "Door 1", "Lamp 2", "Lamp 3"], Build("Gate", "Door", "Lamp", "Lamp"));
        // Old saves still hold the state of the door: it must not open the chest.
        Assert.Equal(["Gate 4", "Lamp 2", "Lamp 3"], Build("Gate", "Lamp", "Lamp"));
        Assert.Equal(["Gate 4", "Lamp 2", "Chest 5", "Lamp 3"], Build("Gate", "Lamp", "Chest", "Lamp"));
        Assert.Equal(["Chest 5", "Door 1"], Build("Chest", "Door"));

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
