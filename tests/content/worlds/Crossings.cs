using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Comes into a room by each of its doors, and leaves it by each of its exits. Half way he saves, and goes on from what he has saved.
/// </summary>
internal sealed class Crossings(Rehearsal player, SceneIdentifier room)
{
    /// <summary>Brings him to where he can walk to an exit, where walking isn't all.</summary>
    public Action<Vector3> Leads { get; init; } = static _ => { };

    private IEnumerable<SceneEntryPoint> Entries => Enum.GetValues<SceneEntryPoint>()
        .Where(entry => SceneManager.IsEntryPointPlayable(entry) && SceneManager.GetScene(entry) == room);

    /// <summary>Goes every way that is open at this hour.</summary>
    /// <param name="shut">Entrances and exits that aren't, by their names.</param>
    public Crossings WalkAll(params string[] shut)
    {
        // On the way from door to door nothing happens that the play hasn't shown.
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

    /// <summary>The same once it has struck six in the town, and the wind-up man waits below the chimney.</summary>
    public Crossings WalkAllAfterSix(params string[] shut)
    {
        VariableManager.Set(Variable.PlagueDefeated, 1);
        VariableManager.Set(Variable.W02_TrainManPositionID, 6);
        return WalkAll(shut);
    }

    /// <summary>Begins the game anew, comes in for the first time, and goes back at once.</summary>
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
        // Beaten on the way, he sets out once more.
        if (SceneManager.Scene == room && falls < 3) Leave(exit, falls + 1);
        else Assert.Equal(SceneManager.GetScene(exit.To), SceneManager.Scene);
    }

    private void Walk(Vector3 goal)
    {
        player.Walk(goal, (goal - Rehearsal.Hero).Length * 0.5f);
        player.GoBack();
        player.Walk(goal);
    }

    /// <summary>All that leads to another room hangs on what one walks into or knocks at.</summary>
    private static IEnumerable<Exit> Exits() => Arena.All<ChangeLevelPingable>()
        .ConvertAll(static change => new Exit(change.Transform.Parent!, change.entryPoint))
        .Concat(Arena.All<SceneLoaderPingable>()
            .FindAll(static change => change.sceneLoad.mode == SplashScreenSceneLoad.SplashScreenSceneLoadMode.EntryPoint)
            .ConvertAll(static change => new Exit(change.Transform.Parent!, change.sceneLoad.entryPoint)));

    /// <summary>A way out: what one walks into or knocks at, and where it leads.</summary>
    private readonly record struct Exit(Transform Door, SceneEntryPoint To);
}
