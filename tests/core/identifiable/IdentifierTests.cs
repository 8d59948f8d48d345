/*
 * Checks which objects IdentifiableManager registers under their identifier, and who keeps an
 * identifier when several objects claim it. Make creates a Thing and sets its identifier and type
 * after adding it, so the tests step the game before they look at the manager. The cases cover
 * duplicates, overlapping scenes and a second manager.
 */
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests;

public sealed class IdentifierTests
{
    /// <summary>
    /// Being valid and being registered are separate: -1 counts as valid but is not registered,
    /// while 0 and -32768, the lowest short, are neither. With identifier 7 the type decides, and
    /// NoSaveState is still registered.
    /// </summary>
    [Theory]
    [InlineData(IIdentifiableStateType.Normal, 7, true, true)]
    [InlineData(IIdentifiableStateType.NoSaveState, 7, true, true)]
    [InlineData(IIdentifiableStateType.NoSaveStateAndNoIdentifier, 7, false, true)]
    [InlineData(IIdentifiableStateType.Managed, 7, false, true)]
    [InlineData(IIdentifiableStateType.Normal, -1, false, true)]
    [InlineData(IIdentifiableStateType.Normal, 0, false, false)]
    [InlineData(IIdentifiableStateType.Normal, -32768, false, false)]
    public void Only_objects_with_a_valid_identifier_are_registered(IIdentifiableStateType type, short identifier, bool isRegistered,
        bool isValid)
    {
        using var game = new SteppedGame();
        var thing = Make(identifier, type);
        game.StepFrames(1);
        Assert.Equal(isRegistered, IdentifiableManager.StateBehaviours.Contains(thing));
        Assert.Equal(isRegistered, ReferenceEquals(thing, IdentifiableManager.Get<Thing>(identifier)));
        Assert.Equal(isValid, thing.HasValidID());
    }

    [Fact]
    public void Identifier_used_by_two_objects_belongs_to_the_first_one()
    {
        using var game = new SteppedGame();
        var first = Make(5);
        var second = Make(5);
        game.StepFrames(1);
        Assert.Equal([first], IdentifiableManager.StateBehaviours);
        first.Object.Destroy();
        var third = Make(5);
        game.StepFrames(1);
        Assert.Same(third, IdentifiableManager.Get<Thing>(5));
        // The second object still exists but lost its claim when it was refused. It does not move
        // up when the first is destroyed, so the identifier is free for the third.
        Assert.DoesNotContain(second, IdentifiableManager.StateBehaviours);
    }

    [Fact]
    public void Level_object_can_have_the_same_identifier_as_a_load_screen_object()
    {
        using var game = new SteppedGame();
        Thing waiting = null!, level = null!;
        var loadScreen = Scenes.Build("LoadScreen", () => waiting = Make(1));
        game.StepFrames(2);
        var levelScene = Scenes.Build("Level", () => level = Make(1), SceneLoadMode.Additive);
        Scenes.Active = levelScene;
        game.StepFrames(2);
        // Both objects hold identifier 1 while the scenes overlap. Unloading the older scene must
        // not take the level object's entry with it.
        Scenes.Unload(loadScreen);
        game.StepFrames(2);
        Assert.False(waiting.Exists());
        Assert.Equal([level], IdentifiableManager.StateBehaviours);
        Assert.Same(level, IdentifiableManager.Get<Thing>(1));
    }

    [Fact]
    public void Second_identifier_manager_destroys_itself()
    {
        using var game = new SteppedGame();
        var thing = Make(3);
        game.StepFrames(1);
        var second = new SceneObject("Second").Add<IdentifiableManager>();
        game.StepFrames(2);
        Assert.False(second.Exists());
        Assert.Same(thing, IdentifiableManager.Get<Thing>(3));
        // The message is compared as a whole, and Assert.Single also fails if it is logged twice.
        Assert.Single(game.Log, entry => entry.Message == "Multiple Identifiable Manager Managers in scene.");
    }

    private static Thing Make(short identifier, IIdentifiableStateType type = IIdentifiableStateType.Normal)
    {
        var thing = new SceneObject($"Thing {identifier}").Add<Thing>();
        thing.Identifier = identifier;
        thing.Type = type;
        return thing;
    }

    /// <summary>
    /// GetState writes one int and SetState reads one back, so the two stay in step in the stream.
    /// </summary>
    private sealed class Thing : ErrorLessStateBehaviour
    {
        public IIdentifiableStateType Type { get; set; }
        public override IIdentifiableStateType StateBehaviourType => Type;
        public override void SetState(IReader reader) => reader.ReadInt32();
        public override void GetState(IWriter writer) => writer.Write(1);
    }
}
