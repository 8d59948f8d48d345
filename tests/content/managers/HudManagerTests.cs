using System.Collections.Generic;
using Engine;
using QuenbyCore.Reflection;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests the HUD of levels, and the indicators that remain visible across scenes.</summary>
public sealed class HudManagerTests
{
    [Fact]
    public void HUD_adapts_to_the_input_device_except_during_a_scene_transition()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L00");
        while (PlayerManager.Instance is null || !PlayerManager.PlayerExists) game.StepFrames(1);
        game.Step(13.0);
        var changes = new List<IngameUIManager.UIType>();
        IngameUIManager.OnUITypeChanged += changes.Add;
        var before = IngameUIManager.Instance!;
        Assert.Equal((IngameUIManager.UIType.Controller, true), (IngameUIManager.CurrentUIType, IngameUIManager.UIEnabled));

        IngameUIManager.PauseMenu!.ActivateMenu();
        game.Step(2.0);
        Assert.Equal((true, true), (IngameUIManager.PauseMenu.IsActive, TimeManager.IsPaused));
        IngameUIManager.ChangeUIType(BindingSourceType.Key);
        Assert.Same(before, IngameUIManager.Instance);
        IngameUIManager.ChangeUIType(BindingSourceType.Touch);
        game.StepFrames(3);
        Assert.Equal("Touch", string.Join(' ', changes));
        // The game must still be paused, with the pause menu of the new HUD open.
        Assert.Equal((false, true, true), (before.Exists(), IngameUIManager.Exists, TimeManager.IsPaused));
        Assert.NotSame(before, IngameUIManager.Instance);
        Assert.True(IngameUIManager.PauseMenu!.IsActive);

        // While a scene transition covers the screen, the HUD must not be replaced.
        Assert.True(SceneManager.TryBegin(Way.LoadCheckpoint));
        IngameUIManager.ChangeUIType(BindingSourceType.Device);
        game.StepFrames(3);
        Assert.Single(changes);
        SceneManager.End();
        game.StepFrames(3);
        Assert.Equal(IngameUIManager.UIType.Controller, changes[^1]);
        var displays = new List<IngameUIManager>();
        SceneObject.FindAll(displays);
        Assert.Single(displays);
        Assert.DoesNotContain(game.Log, static entry => entry.Level != LogLevel.Info);
    }

    /// <summary>Otherwise, the player sees only a black screen or a map that doesn't change.</summary>
    [Theory]
    [InlineData(SceneManager.LoadMode.DirectTransition)]
    [InlineData(SceneManager.LoadMode.UseLoadscreen)]
    public void Loading_indicator_is_visible_while_a_slow_computer_opens_a_level(SceneManager.LoadMode mode)
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L00");
        game.Step(1.0);
        SceneManager.LoadScene(SceneEntryPoint.W01_L01_E01, mode, doSave: true);
        for (var frame = 0; frame < 600 && SceneManager.State != SceneManager.SceneState.TargetSceneReady; frame++)
            game.StepFrames(1, 0.2);
        var mark = PersistentUIManager.LoadingIndicator!.Get<CanvasGroup>()!;
        Assert.Equal(1f, mark.Alpha);

        game.Host.FakeInput.Press(Key.Return);
        game.Step(2.0);
        Assert.Equal((false, 0f), (SceneManager.IsUnderWay, mark.Alpha));
    }

    [Fact]
    public void Saving_indicator_becomes_fully_visible_even_if_saving_is_very_fast()
    {
        using var game = new SteppedGame(new SdlWindow("Marks", new Vector2Int(960, 540)));
        game.Host.Arguments = ["vimbrel", "-perfmon"];
        WholeGame.LaunchWithoutLevel(game);
        game.Build(static () => new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>().ClearColor =
            Color.Lerp(Palette.Dusk.Cloth, Color.Black, 0.5f));
        var mark = PersistentUIManager.SavingIndicator!.Get<CanvasGroup>()!;
        PersistentUIManager.LoadingIndicator!.DoFade(LoadingIndicator.Fade.ToOpaque);
        game.Step(0.4);
        Assert.Equal((0f, 0f), (mark.Alpha, PersistentUIManager.LoadingIndicator.Get<CanvasGroup>()!.Alpha));

        var writes = SaveManager.Instance.GetValue<GuardedAction<WriteState>>("onDiskWrite")!;
        writes.Invoke(WriteState.IsWriting);
        game.StepFrames(2);
        writes.Invoke(WriteState.WriteComplete);
        var shown = 0f;
        for (var frame = 0; frame < 60; frame++)
        {
            game.StepFrames(1);
            if (mark.Alpha == 1f && shown < 1f) Picture.OfScreen().Save("marks");
            shown = System.Math.Max(shown, mark.Alpha);
        }

        Assert.Equal((1f, 0f), (shown, mark.Alpha));

        // While saving fails, the saving indicator must stay visible. After the next successful save it must report the success and
        // disappear.
        var word = PersistentUIManager.SavingIndicator.GetInChildren<TextElement>()!;
        foreach (var state in (WriteState[])[WriteState.IsWriting, WriteState.WriteStopped, WriteState.IsWriting, WriteState.WriteStopped])
        {
            writes.Invoke(state);
            game.Step(5.0);
        }

        Assert.Equal((1f, LocalizationManager.Get("UI_UNSAVED")), (mark.Alpha, word.Text));
        Picture.OfScreen().Save("unsaved");
        writes.Invoke(WriteState.IsWriting);
        writes.Invoke(WriteState.WriteComplete);
        game.Step(2.0);
        Assert.Equal((1f, LocalizationManager.Get("UI_SAVED")), (mark.Alpha, word.Text));
        game.Step(2.0);
        Assert.Equal(0f, mark.Alpha);
        writes.Invoke(WriteState.IsWriting);
        game.Step(1.0);
        Assert.Equal((1f, LocalizationManager.Get("UI_SAVING")), (mark.Alpha, word.Text));
        Assert.True(PersistentUIManager.PerformanceMonitor!.IsActiveAndEnabled);
        PersistentUIManager.ToggleFPSCounter();
        Assert.False(PersistentUIManager.PerformanceMonitor.IsActiveAndEnabled);
    }
}
