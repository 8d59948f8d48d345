using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Tests;

/// <summary>
/// Simulates a player with random actions, on a slow or failing disk, and keeps track of the treasures that he must have.
/// </summary>
internal sealed class RandomPlayer(Journey journey, int seed)
{
    private readonly Random random = new(seed);
    private readonly List<string> story = [];

    /// <summary>The treasures that the simulated player must have, as bits; null if that depends on timing.</summary>
    private int? owned = 0;

    private int lastSaved;
    private bool isAway;

    private static int Bag => (VariableManager.Get(0) != 0 ? 1 : 0) | (VariableManager.Get((Variable)1) != 0 ? 2 : 0);
    private static bool IsInLevel => Journey.Treasure is not null;

    /// <summary>Plays for the given number of frames. Errors include a list of the latest actions.</summary>
    public void Play(int frames)
    {
        try
        {
            Listen();
            for (var i = 0; i < frames; i++)
            {
                if (random.Next(12) == 0) Act();
                journey.Step();
                if (IsInLevel && Journey.IsAtRest) Compare();
            }

            // Whatever the last action was, the game must get back to a normal state.
            journey.Disk.Delay = 0;
            journey.StepUntil(static () => Journey.IsAtRest);
        }
        catch (Exception error)
        {
            throw new InvalidOperationException(
                $"Player {seed}: {error.Message}{Environment.NewLine}{string.Join(Environment.NewLine, story.TakeLast(14))}", error);
        }
    }

    private void Act()
    {
        var action = random.Next(100);
        if (action < 3) Restart("closes the window", journey.Quit, isSafe: !journey.Disk.FailsToWrite);
        else if (action < 6) Restart("loses his power", journey.Kill, isSafe: false);
        else if (action < 12) journey.Disk.Delay = random.Next(3) == 0 ? 0 : random.Next(90);
        else if (action < 14) journey.Disk.FailsToWrite = !journey.Disk.FailsToWrite;
        else if (action < 18) ChangeFocus();
        else if (IsInLevel) ActInLevel(action);
        else if (SceneManager.IsMenu) ActInMenu(action);
    }

    private void ActInMenu(int action)
    {
        if (action < 80 && SceneObject.Find("Continue") is { ActiveInHierarchy: true })
            Way("continues", static () => Journey.Use("Continue"));
        else if (action > 90 || journey.Disk.Files.Count == 0) Way("begins anew", static () => Journey.Use("New game"), after: 0);
    }

    private void ActInLevel(int action)
    {
        var isFree = !SceneManager.IsUnderWay && !TimeManager.IsPaused;
        if (action < 30)
        {
            if (!isFree) return;
            Note("takes the treasure");
            Journey.Treasure!.Take();
            owned |= Bag;
        }
        else if (action < 45) SaveManager.Instance.Save(force: false);
        else if (action < 52) Way("dies", static () => SceneManager.SetBack(global::Way.Death, delay: 0.1f), after: lastSaved);
        else if (action < 60)
            Way("goes through a gate", () => SceneManager.LoadScene(Other, SceneManager.LoadMode.DirectTransition, doSave: true));
        else if (action < 66) Way("opens a door", static () => Journey.Use("Door"));
        else if (action < 70)
            Way("is thrown out", static () =>
                SceneManager.LoadScene(SceneIdentifier.MainMenu, SceneManager.LoadMode.DirectTransition, doSave: false));
        else if (action < 76) Way("loads the checkpoint", static () => Journey.Use("Load checkpoint"), after: lastSaved);
        else if (action < 80 && SaveManager.CanRestart) Way("begins the level again", static () => Journey.Use("Restart"), after: null);
        else if (action < 88) Way("goes to the main menu", static () => Journey.Use("Main menu"));
        else if (!SceneManager.IsUnderWay && !ScreenFadeManager.IsFading) TimeManager.Instance.TogglePause();
    }

    private static SceneIdentifier Other =>
        SceneManager.Scene == SceneIdentifier.W01_L01 ? SceneIdentifier.W01_L02 : SceneIdentifier.W01_L01;

    private void Way(string what, Action go) => Way(what, go, owned);

    /// <param name="after">The treasures that the simulated player owns after the transition, if the transition takes place.</param>
    private void Way(string what, Action go, int? after)
    {
        var wasFree = !SceneManager.IsUnderWay;
        Note(wasFree ? what : $"{what}, but can't");
        go();
        if (wasFree && SceneManager.IsUnderWay) owned = after;
        // Until the screen is covered, another gate can still change the transition's target and whether the game is saved. Without a save,
        // only treasures from earlier saves are kept, so the expected ones aren't known.
        if (SceneManager.CurrentWay == global::Way.Gate) owned = SceneManager.CurrentSceneTransition!.DoSave ? Bag : null;
    }

    private void Restart(string what, Action end, bool isSafe)
    {
        Note(what);
        // After an end during a transition, the save can contain the old or the new treasures, so both are accepted.
        if (!isSafe || SceneManager.IsUnderWay) owned = null;
        end();
        isAway = false;
        Listen();
    }

    private void ChangeFocus()
    {
        isAway = !isAway;
        if (isAway) journey.Game.Host.FakeInput.LoseFocus();
        else journey.Game.Host.FakeInput.GainFocus();
    }

    private void Compare()
    {
        owned ??= Bag;
        if (Bag != owned) throw new InvalidOperationException($"The hero has {Bag} in {Scenes.Active}, expected {owned}.");
        if (Journey.Treasure!.IsTaken != Journey.Treasure.IsInBag)
            throw new InvalidOperationException($"The treasure of {Scenes.Active} is {(Journey.Treasure.IsTaken ? "lost" : "doubled")}.");
    }

    private void Listen()
    {
        SaveManager.OnMemoryWrite += state => lastSaved = state == WriteState.IsWriting ? Bag : lastSaved;
        SaveManager.OnPostLoad += () => lastSaved = Bag;
    }

    private void Note(string what) => story.Add($"frame {Time.FrameCount}, {Scenes.Active}: he {what}");
}
