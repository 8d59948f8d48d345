using System;
using Engine;
using Vimbrel.Content;
using Vimbrel.Tests.Kit;
using Xunit;
using Level = Vimbrel.Tests.Kit.Level;

namespace Vimbrel.Tests.Player;

/// <summary>Tests how the hero walks to an object, turns to it and uses it.</summary>
public sealed class ObjectUseTests : IDisposable
{
    private readonly SteppedGame game = new();
    private int begun, ended;

    public ObjectUseTests()
    {
        game.Build(() =>
        {
            new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
            var stage = new Scenery(Palette.Meadow);
            stage.Floor("Floor", new Vector3(-8f, -1f, -8f), new Vector3(8f, 0f, 8f), stage.Palette.Ground);
            stage.Crank("Crank", new Vector3(0f, 0f, 2f));
            stage.Lever("Lever", new Vector3(6f, 0f, 2f));
            stage.Socket("Socket", new Vector3(-6f, 0f, 2f), givesBack: false, InventoryItemType.BATTERY_01);
            Cast.Hero();
            stage.Finish();
            Numbering.Number();
            return stage;
        });
        game.Step(0.3);
        foreach (var name in (string[])["Crank", "Lever"])
        {
            SceneObject.Find(name)!.Get<UseableRelay>()!.activations.Add(Bell(() => begun++));
            SceneObject.Find(name)!.Get<UseableRelay>()!.deactivations.Add(Bell(() => ended++));
        }
    }

    private static PlayerInteract Hands => PlayerManager.Interact!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Crank_turns_while_the_button_is_held()
    {
        Assert.Equal("Crank", Hands.NearestInteractable!.Name);
        game.Host.FakeInput.Press(Key.E);
        Until(() => begun > 0);
        Assert.InRange(Vector3.Dot(PlayerManager.Forward, Vector3.Forward), 0.99f, 1.001f);
        game.Step(2.0);
        Assert.Equal((1, 0, PlayerState.Interacting), (begun, ended, PlayerManager.State));
        Assert.False(PlayerManager.Sword!.Visible && !PlayerManager.Sword.Sheathed);
        game.Host.FakeInput.Release(Key.E);
        Until(static () => PlayerManager.State == PlayerState.None);
        Assert.Equal((1, 1), (begun, ended));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Interaction_requested_during_an_attack_starts_afterwards(bool isDart)
    {
        // Places the hero at the crank. If he had to walk there, the test couldn't show whether he waits for the end of the attack.
        PlayerManager.Position = Hands.NearestInteractable!.InteractNodes[0].MoveDestination;
        game.Step(0.2);
        var busy = isDart ? PlayerState.Dodging : PlayerState.Attacking;
        Tap(isDart ? Press.Dart : Press.Blow);
        Until(() => PlayerManager.InState(busy));
        game.Host.FakeInput.Press(Key.E);
        game.StepFrames(3);
        Assert.True(PlayerManager.InState(busy));
        Until(() => begun > 0);
        game.Host.FakeInput.Release(Key.E);
        Until(static () => PlayerManager.State == PlayerState.None);
        game.Step(1.0);
        Assert.Equal((1, 1), (begun, ended));
    }

    [Fact]
    public void Hero_can_use_an_object_that_he_dodges_towards()
    {
        PlayerManager.Position = new Vector3(0f, 0f, -2.5f);
        game.Step(0.2);
        Tap(Press.Dart);
        Until(static () => PlayerManager.InState(PlayerState.Dodging));
        Assert.Null(Hands.NearestInteractable);
        Tap(Key.E);
        Until(() => begun > 0);
    }

    [Fact]
    public void Hero_hit_at_the_start_of_an_interaction_does_not_get_stuck()
    {
        game.Host.FakeInput.Press(Key.E);
        Until(static () => Hands.interactionState == PlayerInteract.InteractionState.PreInteract);
        PlayerManager.Health!.Hit(1);
        game.Host.FakeInput.Release(Key.E);
        Until(static () => PlayerManager.State == PlayerState.None);
        Assert.Equal(begun, ended);
    }

    [Fact]
    public void Attack_does_not_cancel_a_walk_started_by_the_level()
    {
        Tap(Key.E);
        Assert.True(PlayerManager.InState(PlayerState.AutoWalking));
        Tap(Press.Blow);
        Assert.False(PlayerManager.InState(PlayerState.AutoWalking));
        game.Step(1.0);

        var route = new Level(500).Place<PlayerRoutePingable>();
        route.path = new SceneObject("Path").Add<AutoWalkPath>();
        new SceneObject("End") { Transform = { Position = new Vector3(-3f, 0f, 0f) } }.Transform.SetParent(route.path.Transform);
        var arrivals = 0;
        route.onDestinationReached.Add(Bell(() => arrivals++));
        game.StepFrames(2);
        route.Ping(null, new PingParameter(), 0f, 0);
        game.StepFrames(3);
        Tap(Key.E);
        Tap(Press.Blow);
        Until(() => arrivals > 0);
        Assert.Equal(0, begun);
    }

    [Fact]
    public void Level_is_notified_when_an_automatic_walk_is_cancelled()
    {
        var route = new Level(500).Place<PlayerRoutePingable>();
        route.path = new SceneObject("Path").Add<AutoWalkPath>();
        new SceneObject("End") { Transform = { Position = new Vector3(-3f, 0f, 0f) } }.Transform.SetParent(route.path.Transform);
        var (arrivals, refusals) = (0, 0);
        route.onDestinationReached.Add(Bell(() => arrivals++));
        route.onRefused.Add(Bell(() => refusals++));
        var lets = new Level(510).Place<PlayerCancelInteractPingable>();
        game.StepFrames(2);
        route.Ping(null, new PingParameter(), 0f, 0);
        game.Step(0.3);
        lets.Ping(null, new PingParameter(), 0f, 0);
        game.Step(2.0);
        Assert.Equal((0, 1, PlayerState.None), (arrivals, refusals, PlayerManager.State));
    }

    [Fact]
    public void Cancelled_walk_to_an_object_does_not_cancel_the_next_walk()
    {
        var route = new Level(500).Place<PlayerRoutePingable>();
        route.path = new SceneObject("Path").Add<AutoWalkPath>();
        new SceneObject("End") { Transform = { Position = new Vector3(0f, 0f, -6f) } }.Transform.SetParent(route.path.Transform);
        var arrivals = 0;
        route.onDestinationReached.Add(Bell(() => arrivals++));
        game.StepFrames(2);
        Tap(Key.E);
        Until(static () => PlayerManager.InState(PlayerState.AutoWalking));
        route.Ping(null, new PingParameter(), 0f, 0);
        // Keeps the hero in place, so that he can't reach the object and gives up his walk.
        var place = PlayerManager.Position;
        for (var frame = 0; frame < 180; frame++)
        {
            PlayerManager.Position = place;
            game.StepFrames(1);
        }

        Assert.Equal("WalkingToObject", Hands.interactionState.ToString());
        Tap(Press.Blow);
        game.Step(4.0);
        Assert.Equal(1, arrivals);
    }

    [Fact]
    public void Object_behind_a_wall_cannot_be_used()
    {
        var wall = new SceneObject("Wall") { Transform = { Position = new Vector3(0f, 0f, 0.45f) } }.Add<BoxCollider>();
        wall.Size = new Vector3(4f, 2f, 0.1f);
        game.StepFrames(2);
        Assert.Null(Hands.NearestInteractable);
    }

    [Theory]
    [InlineData(0.5f, true)]
    [InlineData(0.8f, false)]
    public void Object_on_another_floor_cannot_be_used(float height, bool isOffered)
    {
        PlayerManager.Position = new Vector3(0f, 0f, 0.8f);
        Hands.NearestInteractable!.InteractNodes[0].Transform.Position += Vector3.Up * height;
        game.Step(0.2);
        Assert.Equal(isOffered, Hands.NearestInteractable is not null);
    }

    [Fact]
    public void Deactivated_object_shows_no_button_prompt()
    {
        SceneObject.Find("Crank")!.SetActive(false);
        game.StepFrames(2);
        Assert.Null(Hands.NearestInteractable);
    }

    [Fact]
    public void Inventory_opened_at_an_object_selects_an_item_that_fits_it()
    {
        var bag = InventoryManager.Instance!;
        foreach (var thing in (InventoryItemType[])[InventoryItemType.BATTERY_01, InventoryItemType.NUT, InventoryItemType.HEROSPICTURE])
            bag.AddInventoryItem(thing, silent: true);
        PlayerManager.Inventory!.ActiveItemIndex = bag.publicInventoryItems.IndexOf(InventoryItemType.NUT);
        Tap(Key.Q);
        Assert.Equal(InventoryItemType.NUT, PlayerManager.Inventory.ActiveItem);
        Tap(Key.Q);

        PlayerManager.Position = new Vector3(-6f, 0f, 0.8f);
        game.StepFrames(4);
        Tap(Key.Q);
        Assert.Equal(InventoryItemType.BATTERY_01, PlayerManager.Inventory.ActiveItem);

        // If the hero dies, the inventory must close in the same frame.
        PlayerManager.Health!.Hit(100);
        Assert.False(PlayerManager.IsInventoryOpen);
    }

    private static Bell Bell(Action heard)
    {
        var bell = new Level(700).Place<Bell>();
        bell.WhenRung = heard;
        return bell;
    }

    private void Tap(Key key)
    {
        game.Host.FakeInput.Press(key);
        game.StepFrames(2);
        game.Host.FakeInput.Release(key);
        game.StepFrames(2);
    }

    private void Until(Func<bool> isTrue)
    {
        for (var frame = 0; frame < 600; frame++)
        {
            if (isTrue()) return;
            game.StepFrames(1);
        }

        throw new TimeoutException($"The condition isn't true after 600 frames. Hero: {PlayerManager.State}, hands: "
            + $"{Hands.interactionState}, animator: {PlayerManager.Animator!.GetCurrentState(0)}.");
    }
}
