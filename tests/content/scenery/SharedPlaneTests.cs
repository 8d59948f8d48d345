using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class SharedPlaneTests
{
    [Fact]
    public void No_surfaces_flicker_before_or_after_machines_have_moved()
    {
        using var game = new SteppedGame();
        var player = BorderTests.Begin(game);
        var faults = new HashSet<string>();
        var movers = new List<TransformPingable>();
        foreach (var room in BorderTests.Rooms)
        {
            BorderTests.Enter(player, room);
            movers.Clear();
            SceneObject.FindAll(movers);
            foreach (var share in (float[])[1f, 0f])
            {
                foreach (var mover in movers) mover.SetT(share, force: true);
                faults.UnionWith(SharedPlanes.Find().Select(place => $"{room}: {place}"));
            }
        }

        Assert.True(faults.Count == 0,
            "These surfaces flicker, because they are in the same plane. Move one of them by a centimetre:\n" + string.Join('\n', faults));
    }
}
