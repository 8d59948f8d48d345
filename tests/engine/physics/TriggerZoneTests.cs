/*
 * Records what a listener on the zone hears and compares it step by step. The constructor places
 * the hero inside the zone and consumes the first enter event, so a test starts with the hero
 * inside and nothing left to hear. xUnit creates a new instance for each test case, which keeps
 * the scenes apart. Tests change the scene and then call Expect, which runs one frame and compares
 * the text heard since the previous call, so the order and number of these calls matter.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests which events a trigger zone receives when the zone or the hero inside it moves, is disabled or is destroyed.</summary>
public sealed class TriggerZoneTests
{
    /// <summary>
    /// The zone is 3 wide and reaches only 1.5 from the origin, so 9 is clearly outside.
    /// </summary>
    private static readonly Vector3 Outside = new(9f, 0f, 0f);

    private readonly SteppedGame game = new();
    private readonly Collider zone;
    private readonly Collider hero;
    private readonly Ears ears;

    public TriggerZoneTests()
    {
        zone = Props.Box(default, Vector3.One * 3f, "Zone").AsTrigger();
        ears = zone.Object.Add<Ears>();
        hero = Props.Make<CharacterController>(default, "Hero");
        Expect("enter Hero");
    }

    [Fact]
    public void Object_that_returns_to_a_trigger_zone_causes_a_new_enter_event()
    {
        hero.Transform.Position = Outside;
        Expect("exit Hero");
        hero.Transform.Position = default;
        Expect("enter Hero");
        // A further step without changes shows that staying inside does not repeat the enter
        // event.
        Expect("");
    }

    [Fact]
    public void Disabling_a_collider_inside_a_trigger_zone_causes_no_exit_event()
    {
        hero.Enabled = false;
        Expect("");
        hero.Enabled = true;
        Expect("");
        // The hero still counts as inside after being switched off and on, so leaving must cause
        // exactly one exit.
        Move(hero, Outside);
        Expect("exit Hero");
    }

    [Fact]
    public void Disabled_collider_exits_a_moved_trigger_zone_only_when_enabled_again()
    {
        hero.Enabled = false;
        Expect("");
        // The overlap ends here, but a disabled hero is not checked against the zone; the exit
        // waits until it is enabled.
        zone.Transform.Position = Outside;
        Expect("");
        hero.Enabled = true;
        Expect("exit Hero");
    }

    [Theory]
    [InlineData(0f, false, "enter Hero")]
    [InlineData(0f, true, "enter Hero")]
    [InlineData(9f, false, "exit Hero")]
    [InlineData(9f, true, "exit Hero")]
    public void Collider_moved_while_disabled_causes_trigger_events_when_enabled(float x, bool inOneCall, string expected)
    {
        hero.Enabled = false;
        if (!inOneCall) Expect("");
        // With x = 0 the position keeps its value, yet an enter event is expected. The assignment
        // alone makes the hero count as new, unlike disabling and enabling without it. The
        // inOneCall cases make all changes before a single step and must give the same result.
        hero.Transform.Position = new Vector3(x, 0f, 0f);
        if (!inOneCall) Expect("");
        hero.Enabled = true;
        Expect(expected);
        Expect("");
    }

    [Fact]
    public void Disabling_a_trigger_zone_causes_an_exit_event_for_objects_inside()
    {
        zone.Enabled = false;
        Expect("exit Hero");
        zone.Enabled = true;
        Expect("enter Hero");
    }

    [Fact]
    public void Collider_disabled_and_enabled_between_two_physics_steps_causes_no_trigger_event()
    {
        hero.Enabled = zone.Enabled = false;
        // Both colliders are back in their old state before the next step, so the step sees no
        // difference.
        hero.Enabled = zone.Enabled = true;
        Expect("");
    }

    [Fact]
    public void Deactivating_an_object_inside_a_trigger_zone_causes_an_exit_event()
    {
        hero.Object.SetActive(false);
        Expect("exit Hero");
        hero.Object.SetActive(true);
        Expect("enter Hero");
        hero.Object.SetActive(false);
        // Unlike a disabled collider, a deactivated object loses its contact at once, so both
        // events arrive even though no step ran in between.
        hero.Object.SetActive(true);
        Expect("exit Hero, enter Hero");
    }

    [Fact]
    public void Activating_a_trigger_zone_again_causes_an_enter_event_for_an_object_inside()
    {
        zone.Object.SetActive(false);
        // The listener sits on the deactivated object and hears no exit, but the contact is
        // forgotten, which is why activation brings a new enter.
        Expect("");
        zone.Object.SetActive(true);
        Expect("enter Hero");
    }

    [Fact]
    public void Destroying_an_object_in_a_trigger_zone_causes_no_exit_event()
    {
        var second = Props.Make<CharacterController>(default, "Second");
        Expect("enter Second");
        second.Object.Destroy();
        Expect("");
        // Only the collider is destroyed; the listener's object remains, so an exit event could
        // still be heard here.
        zone.Destroy();
        Expect("");
    }

    [Fact]
    public void Moving_a_collider_to_an_ignored_layer_causes_an_exit_event()
    {
        // The steps build on each other: each starts from the layers, ignored pairs and trigger
        // flags left by the one before, so they can't be reordered.
        hero.Object.Layer = GameLayers.PlayerCollidable;
        Expect("exit Hero");
        zone.Object.Layer = GameLayers.Player;
        Expect("enter Hero");
        Physics.IgnorePair(zone, hero);
        Expect("exit Hero");
        Physics.IgnorePair(zone, hero, false);
        Expect("enter Hero");
        zone.IsTrigger = false;
        Expect("exit Hero, hit Hero");
        hero.IsTrigger = true;
        Expect("apart Hero");
        zone.IsTrigger = true;
        Expect("enter Hero");
        // The pair interacts before and after this change, but a new layer starts the contact
        // afresh, hence an exit and an enter in one step.
        hero.Object.Layer = 0;
        Expect("exit Hero, enter Hero");
    }

    private static void Move(Collider collider, Vector3 position) => collider.Transform.Position = position;

    private void Expect(string heard)
    {
        // Exactly one frame per call: events that come a step late fail here instead of being
        // picked up later.
        game.StepFrames(1);
        Assert.Equal(heard, ears.Take());
    }
}
