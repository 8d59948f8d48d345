using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests that apply to every manager of the game. New managers are found automatically.</summary>
public sealed class EveryManagerTests
{
    private const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly Type[] Managers = [.. typeof(SaveManager).Assembly.GetTypes().Where(static type => SingleOf(type) is not null)];

    public static TheoryData<string> Names => [.. Managers.Select(static type => type.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void Each_manager_has_only_one_instance(string name)
    {
        var type = Managers.Single(type => type.Name == name);
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        game.Build(static () => Vimbrel.Tests.Kit.Level.Hero());

        var made = Ask(type);
        Assert.NotNull(made);
        Assert.Same(made, Ask(type));
        if (made is IState part)
        {
            var saved = SavedState.Of(part);
            (made as IStateClearable)?.ClearState();
            saved.LoadInto(part);
            Assert.Equal(saved.Tell(), SavedState.Of(part).Tell());
        }

        // A second instance must remove itself without affecting the first one.
        var second = new SceneObject("Second").Add(type);
        game.StepFrames(3);
        Assert.Equal((false, true), (second.Exists(), made.Exists()));
        Assert.Same(made, Ask(type));

        // If the next scene already contains an instance, this instance must be found, unless the previous one still exists.
        var placed = game.Build(() => new SceneObject("Placed").Add(type));
        game.StepFrames(3);
        var found = Ask(type);
        Assert.Same(made.Exists() ? made : placed, found);
        Assert.DoesNotContain(game.Log, static entry => entry.Message.Contains("Exception", StringComparison.Ordinal));
    }

    [Fact]
    public void Managers_keep_no_references_to_destroyed_objects()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        var random = new Random(18);
        for (var step = 0; step < 30; step++)
        {
            var (hasHero, hasCamera) = (random.Next(3) > 0, random.Next(3) > 0);
            var (hero, camera) = game.Build(() => (
                hasHero ? Vimbrel.Tests.Kit.Level.Hero() : null,
                hasCamera ? new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>() : null));
            foreach (var type in Managers) Ask(type);
            game.StepFrames(random.Next(1, 4));

            Assert.Same(hero, PlayerManager.Transform);
            Assert.Same(camera, CameraManager.Camera);
            Assert.Equal((hasHero, hasCamera, false), (PlayerManager.CanWalk, CameraManager.Exists, CombatManager.InCombat));
            PlayerManager.AddState(PlayerState.Waiting);
            CombatManager.Instance!.AddCombatant(new Foe(TransformManager.Instance.Root));
            InventoryManager.Instance!.AddInventoryItem(InventoryItemType.NUT, silent: true);
            VariableManager.Set(Variable.KettleGuy01, (byte)(step + 1));
            foreach (var type in Managers)
                if (Ask(type) is { } manager) Assert.Equal("", $"{string.Join(", ", DestroyedThingsIn(manager))}");
        }

        Assert.Equal(30, VariableManager.Get(Variable.KettleGuy01));
        Assert.Single(InventoryManager.Instance!.publicInventoryItems);
    }

    [Fact]
    public void Reading_data_from_managers_allocates_no_memory()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        game.Build(static () => Vimbrel.Tests.Kit.Level.Hero());
        game.StepFrames(5);
        var yes = Ask();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++) yes += Ask();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.True(yes > 0);

        static int Ask()
        {
            var answers = PlayerManager.CanWalk && PlayerManager.CanTurn && PlayerManager.CanInteract && PlayerManager.CanDodge ? 1 : 0;
            if (PlayerManager.IsIdle || PlayerManager.CanAttack || PlayerManager.CanBeAttacked
                || PlayerManager.IsPlayer(CameraManager.Transform))
                answers++;
            if (IngameUIManager.CinematicPlaying || CombatManager.InCombat || CompanionManager.HasInstance || TimeManager.IsPaused)
                answers++;
            if (VariableManager.Get(Variable.PlagueDefeated) == 0 && ObjectiveManager.Objective.Length == 0) answers++;
            PlayerManager.AddState(PlayerState.Walking);
            PlayerManager.RemoveState(PlayerState.Walking);
            return answers + InventoryManager.Instance!.Items.Count;
        }
    }

    private static object? SingleOf(Type type)
    {
        if (type.IsAbstract || !type.IsSubclassOf(typeof(Component))) return null;
        var field = type.GetFields(Statics | BindingFlags.DeclaredOnly)
            .FirstOrDefault(static field => field.FieldType.IsGenericType
                && field.FieldType.GetGenericTypeDefinition() == typeof(Singleton<>));
        return field?.FieldType.GetGenericArguments()[0] == type ? field.GetValue(null) : null;
    }

    private static Component? Ask(Type type)
    {
        var single = SingleOf(type)!;
        return (Component?)single.GetType().GetMethod(nameof(Singleton<Component>.Ensure))!.Invoke(single, null);
    }

    private static IEnumerable<string> DestroyedThingsIn(Component manager) => manager.GetType().GetFields(Own)
        .Where(field => field.GetValue(manager) is EngineObject { IsDestroyed: true })
        .Select(field => $"{manager.GetType().Name}.{field.Name}");

    private sealed class Foe(Transform place) : ICombatant
    {
        public CombatantType CombatantType => CombatantType.Rat;
        public Transform Transform => place;
    }
}
