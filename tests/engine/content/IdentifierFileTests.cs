/*
 * Checks that IdentifierFile gives objects lasting numbers. Each call of Build loads the file
 * anew, assigns numbers to a fresh set of objects and saves it, so the file at the shared path is
 * all that carries numbers from one call to the next.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class IdentifierFileTests
{
    [Fact]
    public void Identifier_of_a_removed_object_is_never_given_to_a_different_object()
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "Hall.txt");
        IReadOnlyList<string> twins = [];

        Assert.Equal(["Door 1", "Lamp 2"], Build("Door", "Lamp"));
        Assert.Equal(["Gate 3", "Door 1", "Lamp 2"], Build("Gate", "Door", "Lamp"));
        // The removed door had the identifier 1. It must not be used again, because another object would then load the door's state from
        // old saves.
        Assert.Equal(["Gate 3", "Lamp 2"], Build("Gate", "Lamp"));
        // Chest gets 4, the next unused number, although 1 is free among the present objects.
        Assert.Equal(["Gate 3", "Lamp 2", "Chest 4"], Build("Gate", "Lamp", "Chest"));
        // A door that returns gets its old number 1 back.
        Assert.Equal(["Chest 4", "Door 1"], Build("Chest", "Door"));
        Assert.Empty(twins);
        // Two roots with the same path can't be told apart, so the path is reported.
        Build("Lamp", "Gate", "Lamp");
        Assert.Equal(["/Lamp"], twins);

        // A number of 0, a number given twice and a line without a tab must each be refused.
        foreach (var damaged in new[] { "0\tDoor", "1\tDoor\n1\tLamp", "nonsense" })
        {
            File.WriteAllText(path, damaged);
            Assert.Throws<FormatException>(() => new IdentifierFile(path));
        }

        IEnumerable<string> Build(params string[] names)
        {
            var file = new IdentifierFile(path);
            var given = new List<string>();
            var roots = names.Select(name => Templates.Make(() => new SceneObject(name))).ToList();
            twins = file.Assign(roots, component => component is Transform,
                (component, number) => given.Add(FormattableString.Invariant($"{component.Name} {number}")));
            // Without saving, the next call would not know the numbers given here.
            file.Save();
            return given;
        }
    }
}
