using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Saves a room of connected machines at many moments. After each save has been loaded, the room must continue as if it hadn't been
/// interrupted.
/// </summary>
public sealed class MachineSaveTests
{
    private const int Frames = 800, Moments = 200, Lateness = 3;

    [Fact]
    public void Machine_saved_while_moving_continues_its_movement_after_loading() => PlayOnFrom(everyMoment: 23);

    [LongFact]
    public void Machine_saved_at_any_moment_continues_its_movement_after_loading() => PlayOnFrom(everyMoment: 1);

    private static void PlayOnFrom(int everyMoment)
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        RoomOfPieces.Build(game, isPlayed: false);
        game.StepFrames(5);
        SaveManager.Instance.Load(preload: false);
        game.StepFrames(2);
        var hero = SceneObject.Find("Hero")!.Transform;

        var seen = new List<float[]>();
        var moments = new List<(int Frame, Moment Save)>();
        for (var frame = 0; frame < Frames; frame++)
        {
            Act(hero, frame);
            game.StepFrames(1);
            seen.Add([.. Look()]);
            if (frame % (Frames / Moments) == 0) moments.Add((frame, new Moment()));
        }

        // Each part must have moved during the recording. Otherwise the following comparison would prove nothing.
        for (var part = 0; part < seen[0].Length; part++)
            Assert.True(seen.Max(look => look[part]) - seen.Min(look => look[part]) > 0.05f, $"Part {part} stood still.");

        foreach (var (start, save) in moments.Where((_, index) => index % everyMoment == 0)
            .OrderBy(static moment => moment.Frame * 37 % Frames))
        {
            Stand(hero, start);
            save.Load();
            for (var frame = start + 1; frame < Frames; frame++)
            {
                Act(hero, frame);
                game.StepFrames(1);
                var part = 0;
                foreach (var value in Look())
                {
                    if (!IsSeen(value, frame, part))
                        Assert.Fail($"Saved in frame {start}, part {part} is at {value} in frame {frame} instead of {seen[frame][part]}.");
                    part++;
                }
            }
        }

        Assert.DoesNotContain(game.Log, static entry => entry.Level != LogLevel.Info);

        // Stepping stones check only at intervals whether the hero stands on them, so a step may be detected slightly earlier or later than
        // in the first run.
        bool IsSeen(float value, int frame, int part)
        {
            for (var other = Math.Max(frame - Lateness, 0); other <= Math.Min(frame + Lateness, Frames - 1); other++)
                if (MathF.Abs(value - seen[other][part]) < 0.01f) return true;
            return false;
        }
    }

    /// <summary>Carries out the hero's actions for the given frame. Must be called before the frame is run.</summary>
    private static void Act(Transform hero, int frame)
    {
        Stand(hero, frame);
        switch (frame)
        {
            case 20: Use("Lever"); break;
            case 60: Use("Battery"); break;
            case 90: SceneObject.Find("Socket")!.GetInChildren<ItemReceiver>()!.Use(InventoryItemType.BATTERY_01); break;
            case 130 or 170: SceneObject.Find("Crate")!.Get<GridMoverPingable>()!.AppearPinged(null,
                new PingParameter { parameterType = PingParameterType.Int, intParameter = 3 });
            break;
            case 700: Use("Picture Kettle"); break;
        }
    }

    private static void Use(string name) => SceneObject.Find(name)!.Get<UseableRelay>()!.SetBeingUsed(true, null);

    /// <summary>Moves the hero to his position in the given frame: over the stones, and away from them before and after that.</summary>
    private static void Stand(Transform hero, int frame)
    {
        ReadOnlySpan<(int Frame, float X, float Z)> way = [(0, -12f, -2f), (340, -12f, -2f), (350, 2f, -3f), (380, 2f, -1f), (440, 2f, 3f),
            (480, 4f, 3f), (520, 4f, 1f), (550, 4f, 1f), (560, -12f, -2f), (Frames, -12f, -2f)];
        var next = 1;
        while (way[next].Frame < frame) next++;
        var (from, to) = (way[next - 1], way[next]);
        var part = (frame - from.Frame) / (float)(to.Frame - from.Frame);
        hero.Position = Vector3.Lerp(new Vector3(from.X, 0f, from.Z), new Vector3(to.X, 0f, to.Z), part);
    }

    /// <summary>Returns all values that the player can see.</summary>
    private static IEnumerable<float> Look()
    {
        foreach (var gate in (string[])["Gate", "Lid", "Hatch", "Arch"]) yield return SceneObject.Find(gate)!.Transform.Position.y;
        yield return SceneObject.Find("Crate")!.Transform.Position.x;
        yield return SceneObject.Find("Picture Kettle shown")!.Transform.Position.y;
        yield return InventoryManager.Instance!.ContainsInventoryItem(InventoryItemType.BATTERY_01) ? 1f : 0f;
        yield return CollectibleManager.HasCollectible(CollectibleType.Kettle) ? 1f : 0f;
    }

    /// <summary>The saved state of the room, the inventory and the album.</summary>
    private sealed class Moment
    {
        private readonly Snapshot room = Snapshot.Take();
        private readonly byte[] bag = Snapshot.Write(InventoryManager.Instance!);
        private readonly byte[] album = Snapshot.Write(CollectibleManager.Instance!);

        public void Load()
        {
            Snapshot.Read(InventoryManager.Instance!, bag);
            room.Load();
            Snapshot.Read(CollectibleManager.Instance!, album);
        }
    }
}
