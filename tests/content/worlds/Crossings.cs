using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Enters a room by each door and leaves it by each exit. Halfway, the game is saved and the save is loaded.</summary>
internal sealed class Crossings(Rehearsal player, SceneIdentifier room)
{
    /// <summary>
    /// Called with the position of an exit before the hero walks there. If he can't reach the exit on foot, this action must first move him
    /// to a point from which he can.
    /// </summary>
    public Action<Vector3> Leads { get; init; } = static _ => { };

    private IEnumerable<SceneEntryPoint> Entries => Enum.GetValues<SceneEntryPoint>()
        .Where(entry => SceneManager.IsEntryPointPlayable(entry) && SceneManager.GetScene(entry) == room);

    /// <summary>Walks from every open entrance to every open exit.</summary>
    /// <param name="shut">Names of the closed entrances and exits.</param>
    public Crossings WalkAll(params string[] shut)
    {
        // The saves made during these walks aren't recorded, because the playthrough of the room already covers saving there.
        player.KeepsSaves = false;
        foreach (var entry in Entries.Where(entry => !shut.Contains(entry.ToString())))
            for (var (i, exits) = (0, 1); i < exits; i++)
            {
                ComeIn(entry);
                var open = Exits().Where(exit => !shut.Contains(exit.Door.Name)).ToArray();
                Leave(open[i]);
                exits = open.Length;
            }

        player.KeepsSaves = true;
        return this;
    }

    /// <summary>
    /// Like <see cref="WalkAll"/>, but late in the story: the town's clock has struck six, and the wind-up man waits below the chimney.
    /// </summary>
    public Crossings WalkAllAfterSix(params string[] shut)
    {
        VariableManager.Set(Variable.PlagueDefeated, 1);
        VariableManager.Set(Variable.W02_TrainManPositionID, 6);
        return WalkAll(shut);
    }

    /// <summary>Starts with an empty save, enters the room for the first time and leaves it immediately.</summary>
    public void TurnBack()
    {
        if (SceneManager.IsUnderWay) player.Arrive();
        SaveManager.Instance.ClearMemory();
        ComeIn(Entries.First());
        Leave(Exits().MinBy(static exit => (exit.Door.Position - Rehearsal.Hero).Length));
    }

    private void ComeIn(SceneEntryPoint entry)
    {
        if (SceneManager.IsUnderWay) player.Arrive();
        player.Enter(entry);
        player.Wait(0.1);
        player.Until(static () => PlayerManager.CanWalk, $"he can walk behind {entry}");
    }

    private void Leave(Exit exit, int falls = 0)
    {
        Leads(exit.Door.Position);
        if (exit.Door.Get<Interactable>() is { } thing)
        {
            Walk(thing.interactNodesParent!.GetChild(0).Position);
            player.Until(() => ReferenceEquals(PlayerManager.Interact!.NearestInteractable, thing), $"the sign names {exit.Door.Name}");
            player.Use();
        }
        else
        {
            Walk(Navigation.FindNearest(exit.Door.Position, 3f, out var edge) ? edge.Position : exit.Door.Position);
            player.Steer((exit.Door.Position - Rehearsal.Hero) with { y = 0f });
        }

        player.Until(static () => SceneManager.IsUnderWay, $"he leaves by {exit.Door.Name}");
        player.Arrive();
        // If the hero is defeated on the way, he tries again.
        if (SceneManager.Scene == room && falls < 3) Leave(exit, falls + 1);
        else Assert.Equal(SceneManager.GetScene(exit.To), SceneManager.Scene);
    }

    private void Walk(Vector3 goal)
    {
        player.Walk(goal, (goal - Rehearsal.Hero).Length * 0.5f);
        player.GoBack();
        player.Walk(goal);
    }

    /// <summary>
    /// Returns all exits. The components that change the level are children of an area that the hero enters, or of a door at which he
    /// knocks.
    /// </summary>
    internal static IEnumerable<Exit> Exits() => Arena.All<ChangeLevelPingable>()
        .ConvertAll(static change => new Exit(change.Transform.Parent!, change.entryPoint))
        .Concat(Arena.All<SceneLoaderPingable>()
            .FindAll(static change => change.sceneLoad.mode == SplashScreenSceneLoad.SplashScreenSceneLoadMode.EntryPoint)
            .ConvertAll(static change => new Exit(change.Transform.Parent!, change.sceneLoad.entryPoint)));

    /// <summary>An exit: the area or door that triggers it, and the entrance to which it leads.</summary>
    internal readonly record struct Exit(Transform Door, SceneEntryPoint To);
}
