/*
 * Checks small helpers for scene objects: bit masks of visible renderers, lists of particle
 * systems, averaged contact points, JSON resources and log reports. The tests are independent of
 * each other, and most of them pass missing, destroyed or null objects along with valid ones,
 * since the helpers must cope with gaps in their lists.
 */
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class SceneUtilityTests
{
    [Fact]
    public void Visibility_of_several_objects_can_be_stored_in_one_byte()
    {
        using var game = new SteppedGame();
        Renderer?[] lamps = [Lamp(), null, Lamp(), Lamp()];
        // The lowest bit belongs to the first entry. Bit 1 is set for the missing lamp and has no
        // effect, so only the lamp at index 2 is switched on.
        lamps.SetEnabled(0b0110);
        Assert.Equal((false, true, false), (lamps[0]!.Enabled, lamps[2]!.Enabled, lamps[3]!.Enabled));
        lamps.SetEnabled(true);
        lamps[3]!.Object.Destroy();
        // All lamps were switched on, but the missing and the destroyed one count as 0, which
        // leaves bits 0 and 2. The other entries keep their positions.
        Assert.Equal(0b0101, lamps.GetEnabled());
        Assert.Equal(0, ((Renderer?[]?)null).GetEnabled());

        static Renderer Lamp() => new SceneObject("Lamp").Add<MeshRenderer>();
    }

    [Fact]
    public void Missing_particle_systems_in_a_list_are_ignored()
    {
        using var game = new SteppedGame();
        var sparks = new SceneObject("Sparks").Add<ParticleSystem>();
        sparks.Stop();
        ParticleSystem?[] all = [null, sparks];
        Assert.False(all.IsAnyPlaying());
        sparks.PlayNextFrame(sparks);
        // The start is delayed until the next frame, so nothing is playing yet.
        Assert.False(all.IsAnyPlaying());
        game.StepFrames(1);
        Assert.True(all.IsAnyPlaying());
        Assert.True(all.SafeStop() && all.SafePlay());
        sparks.Object.Destroy();
        // With the only system destroyed, nothing is left to play, and SafePlay reports this by
        // returning false.
        Assert.False(all.SafePlay() || all.IsAnyPlaying());
    }

    [Fact]
    public void Contact_points_are_combined_into_an_average_position_and_normal()
    {
        ContactPoint[] corner = [new(new Vector3(1f, 0f, 0f), Vector3.Up), new(new Vector3(3f, 0f, 0f), Vector3.Right)];
        Assert.Equal(new Vector3(2f, 0f, 0f), corner.GetPosition());
        // The sum of the normals is scaled to a length of 1. Opposite normals cancel each other
        // out and must give zero, not an invalid number.
        Assert.Equal(new Vector3(1f, 1f, 0f).Normalized, corner.GetNormal());
        Assert.Equal(Vector3.Zero, new ContactPoint[] { new(default, Vector3.Up), new(default, Vector3.Down) }.GetNormal());
        Assert.Equal((Vector3.Zero, Vector3.Zero), (((ContactPoint[]?)null).GetPosition(), ((ContactPoint[]?)null).GetNormal()));
    }

    [Fact]
    public void JSON_resources_are_loaded_by_path()
    {
        using var game = new SteppedGame();
        Resources.Provide("Misc/Prize", new TextAsset("""{ "coins": 7 }"""));
        var prize = JSONResource.LoadAsResource<Prize>("Misc/Prize")!;
        // The value 7 replaces the initial 1 of the field, and the path shows that OnLoad was
        // called.
        Assert.Equal((7, "Misc/Prize"), (prize.coins, prize.loadedFrom));
        Assert.NotNull(prize.AssetRef);
        Assert.Null(JSONResource.LoadAsResource<Prize>("Misc/Nothing"));

        var door = new SceneObject("Door").Add<ControlledTransform>();
        door.Identifier = -5;
        var report = Log.GetLogObject(door, 3);
        Assert.Equal(((int?)door.InstanceId, "-5", "Door", typeof(ControlledTransform), "3"),
            (report.objectInstanceID, report.uID, report.transformName, report.objectType, report.logMessage));
        var nobody = Log.GetLogObject(null, null);
        // Without an object and a message, these fields stay null, but the session ID is the same
        // as in the other report.
        Assert.Equal((null, null, null, null, report.sessionID),
            (nobody.objectInstanceID, nobody.uID, nobody.transformName, nobody.logMessage, nobody.sessionID));
    }

    private sealed class Prize : JSONResource
    {
        public int coins = 1;
        public string loadedFrom = "";

        public override void OnLoad(string path) => loadedFrom = path;
    }
}
