/*
 * Follows one contact between a trigger zone and a hero through changes to either of them. The
 * constructor puts the hero inside the zone and consumes the first enter event, so every test
 * starts with the contact already open. Expect then runs one frame and compares everything the
 * zone heard in it, which makes the number and order of Expect calls part of each test.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests which events a trigger zone receives when the zone or the hero inside it moves, is disabled or is destroyed.</summary>
public sealed class ReceiverAndVisitorTests
{
    private static readonly Vector3 Outside = new(9f, 0f, 0f);

    private readonly SteppedGame game = new();
    private readonly Collider zone;
    private readonly Collider hero;
    private readonly Ears ears;

    public ReceiverAndVisitorTests()
    {
        zone = Props.Box(default, Vector3.One * 3f, "Zone").AsTrigger();
        ears = zone.Object.Add<Ears>();
        hero = Props.Make<CharacterController>(default, "Hero");
        Expect("enter Hero");
    }

    [Fact]
    public void The_visitor_moves()
    {
        hero.Transform.Position = Outside;
        Expect("exit Hero");
        hero.Transform.Position = default;
        Expect("enter Hero");
        Expect("");
    }

    /// <summary>
    /// Switching off only the visitor's collider keeps the contact open: no exit comes, and no
    /// second enter when it is back. The exit after the move proves that the contact was still
    /// known.
    /// </summary>
    [Fact]
    public void The_visitors_collider_is_switched_off_and_on_where_it_stands()
    {
        hero.Enabled = false;
        Expect("");
        hero.Enabled = true;
        Expect("");
        Move(hero, Outside);
        Expect("exit Hero");
    }

    /// <summary>
    /// The zone's departure is noticed only once the visitor's collider is on again, so the exit
    /// comes late.
    /// </summary>
    [Fact]
    public void The_zone_has_left_while_the_visitors_collider_was_off()
    {
        hero.Enabled = false;
        Expect("");
        zone.Transform.Position = Outside;
        Expect("");
        hero.Enabled = true;
        Expect("exit Hero");
    }

    /// <summary>
    /// Writing the position while the collider is off drops the kept contact, even if the value is
    /// the same. At x = 0 the zone therefore hears a second enter without an exit before it. The
    /// result must not depend on whether frames run between the changes.
    /// </summary>
    [Theory]
    [InlineData(0f, false, "enter Hero")]
    [InlineData(0f, true, "enter Hero")]
    [InlineData(9f, false, "exit Hero")]
    [InlineData(9f, true, "exit Hero")]
    public void The_visitors_position_is_written_while_its_collider_is_off(float x, bool inOneCall, string expected)
    {
        hero.Enabled = false;
        if (!inOneCall) Expect("");
        hero.Transform.Position = new Vector3(x, 0f, 0f);
        if (!inOneCall) Expect("");
        hero.Enabled = true;
        Expect(expected);
        Expect("");
    }

    /// <summary>
    /// In contrast to the visitor's collider, switching off the zone's own collider ends the
    /// contact at once.
    /// </summary>
    [Fact]
    public void The_receivers_collider_is_switched_off_and_on()
    {
        zone.Enabled = false;
        Expect("exit Hero");
        zone.Enabled = true;
        Expect("enter Hero");
    }

    /// <summary>
    /// Only the state at the step counts here, so a change that is undone before it leaves no
    /// trace.
    /// </summary>
    [Fact]
    public void Either_is_switched_off_and_on_between_two_steps()
    {
        hero.Enabled = zone.Enabled = false;
        hero.Enabled = zone.Enabled = true;
        Expect("");
    }

    [Fact]
    public void The_visitors_object_is_deactivated()
    {
        hero.Object.SetActive(false);
        Expect("exit Hero");
        hero.Object.SetActive(true);
        Expect("enter Hero");
        // Unlike a collider switched off and on, an object that is deactivated and activated
        // within one frame does end its contact and start a new one.
        hero.Object.SetActive(false);
        hero.Object.SetActive(true);
        Expect("exit Hero, enter Hero");
    }

    /// <summary>
    /// An inactive receiver hears nothing, not even the exit, yet the contact is forgotten and
    /// starts anew with an enter.
    /// </summary>
    [Fact]
    public void The_receivers_object_is_deactivated()
    {
        zone.Object.SetActive(false);
        Expect("");
        zone.Object.SetActive(true);
        Expect("enter Hero");
    }

    /// <summary>
    /// Destroying either side ends the contact without an exit event.
    /// </summary>
    [Fact]
    public void Either_is_destroyed()
    {
        var second = Props.Make<CharacterController>(default, "Second");
        Expect("enter Second");
        second.Object.Destroy();
        Expect("");
        zone.Destroy();
        Expect("");
    }

    /// <summary>
    /// Each change builds on the state left by the one before, so the order of these steps matters.
    /// </summary>
    [Fact]
    public void Trigger_flag_layer_or_ignored_pair_changes()
    {
        hero.Object.Layer = GameLayers.PlayerCollidable;
        Expect("exit Hero");
        zone.Object.Layer = GameLayers.Player;
        Expect("enter Hero");
        Physics.IgnorePair(zone, hero);
        Expect("exit Hero");
        Physics.IgnorePair(zone, hero, false);
        Expect("enter Hero");
        zone.IsTrigger = false;
        // The trigger contact turns into a solid one, which is an exit followed by a hit in the
        // same frame.
        Expect("exit Hero, hit Hero");
        hero.IsTrigger = true;
        // A solid zone is not told of triggers, so the contact ends when the hero becomes one.
        Expect("apart Hero");
        zone.IsTrigger = true;
        Expect("enter Hero");
        hero.Object.Layer = 0;
        // The two layers can still meet, but a change of layer restarts the contact all the same.
        Expect("exit Hero, enter Hero");
    }

    private static void Move(Collider collider, Vector3 position) => collider.Transform.Position = position;

    /// <summary>
    /// Ears.Take also empties the record, so each call sees only the events since the previous one.
    /// </summary>
    private void Expect(string heard)
    {
        game.StepFrames(1);
        Assert.Equal(heard, ears.Take());
    }
}
