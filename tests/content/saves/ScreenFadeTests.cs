using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>When the screen fades in, the hero must be visible, and the sounds near him audible.</summary>
public sealed class ScreenFadeTests
{
    public static TheoryData<string> Levels =>
        [.. Enum.GetValues<SceneEntryPoint>().Select(SceneManager.GetScene).Where(SceneManager.IsLevelInGameWorld).Distinct()
            .Select(static level => level.ToString())];

    [Theory]
    [MemberData(nameof(Levels))]
    public void Hero_is_visible_as_soon_as_the_screen_fades_in(string level)
    {
        using var game = new SteppedGame();
        WholeGame.Launch(level);
        var player = new Rehearsal(game);
        player.Begin();
        var checkpoints = new List<CheckPoint>();
        SceneObject.FindAll(checkpoints);
        var places = checkpoints.ConvertAll(static point => point.SpawnPosition);
        var faults = new List<string>();
        foreach (var entry in Enum.GetValues<SceneEntryPoint>().Where(entry => SceneManager.GetScene(entry).ToString() == level))
        {
            SceneManager.LoadScene(entry, SceneManager.LoadMode.DirectTransition, doSave: true);
            Look($"by {entry}");
            player.Until(static () => PlayerManager.CanWalk, "the hero has walked in");
            places.Add(PlayerManager.Position);
        }

        foreach (var place in places)
        {
            SaveManager.Instance.RequestSave(place, PlayerManager.Rotation, force: true, null);
            player.Until(static () => !SaveManager.Instance.IsSaving, "the room is saved");
            SceneManager.SetBack(Way.LoadCheckpoint);
            Look($"after a death, at {place}");
            SceneManager.LoadScene(SceneManager.EntryPoint, SceneManager.LoadMode.DirectTransition, doSave: false);
            Look($"after a load, at {place}");
        }

        if (faults.Count > 0) Assert.Fail(string.Join('\n', faults));

        void Look(string when)
        {
            player.Until(static () => PlayerManager.PlayerExists && !SceneManager.IsUnderWay && ScreenFadeManager.ScreenFader!.T < 1f,
                "the picture returns");
            var seen = CameraManager.Camera!.WorldToViewport(PlayerManager.Position + Vector3.Up * 0.7f);
            if (seen.x is < 0f or > 1f || seen.y is < 0f or > 1f) faults.Add($"{when}: the hero is at {seen.x:0.0}, {seen.y:0.0}");
            var ears = Vector3.Distance(AudioListenerManager.Position, PlayerManager.Position);
            if (ears > 5f) faults.Add($"{when}: the ears are {ears:0.0} m away");
        }
    }
}
