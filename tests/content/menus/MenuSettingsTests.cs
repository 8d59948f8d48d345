using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests that settings take effect at the right time, are saved, and can be reset.</summary>
public sealed class MenuSettingsTests
{
    private static VimbrelConfiguration Options => SaveManager.Configuration;

    [Fact]
    public void Settings_are_kept_after_a_restart_only_if_the_player_applied_them()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Open(game, "keys");
        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_AUDIO");
        hand.Change("MENUITEM_AUDIO_MUSIC", Key.A);
        var music = Options.VolumeMusic.Value;
        Assert.InRange(music, 0.5f, 0.99f);
        hand.Keep();
        hand.Back();

        // Screen settings only take effect when the player saves them.
        hand.Choose("MENUITEM_SCREEN");
        hand.Change("MENUITEM_VIDEO_VSYNC", Key.Return);
        Assert.Equal(0, Display.VerticalSync);
        hand.Keep();
        Assert.Equal(1, Display.VerticalSync);

        // If the player leaves the page without saving, the menu asks a question. Declining must undo the change.
        hand.Change("MENUITEM_VIDEO_VSYNC", Key.Return);
        hand.Back();
        hand.Choose("MENUITEM_POPUP_DECLINE");
        Assert.Equal(["MENUITEM_SETTINGS"], hand.OpenPages);
        Assert.True(Options.Vsync.Value);

        Application.Quit();
        game.StepFrames(1);
        GameLoop.Begin(game.Host);
        hand = MenuHand.Open(game, "keys");
        Assert.Equal((music, true, 1), (Options.VolumeMusic.Value, Options.Vsync.Value, Display.VerticalSync));

        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_SCREEN");
        hand.Defaults();
        hand.Keep();
        Assert.Equal((false, 0), (Options.Vsync.Value, Display.VerticalSync));
        Assert.Equal("", string.Join('\n', game.Log.Where(static entry => entry.Level != LogLevel.Info)));
    }

    [Theory]
    [InlineData("MENUITEM_AUDIO_MUSIC", "Music")]
    [InlineData("MENUITEM_AUDIO_DIALOGUE", "Voice")]
    [InlineData("MENUITEM_AUDIO_SFX", "SFX")]
    public void Changed_volume_can_be_heard_in_the_pause_menu(string row, string group)
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Begin(game, "keys", "W00_L01");
        hand.Pause();
        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_AUDIO");
        hand.Change(row, Key.A);
        var sample = MenuHand.Find(row).Get<ConfigFloatMenuComponent>()!.sliderChangedAudio!.audioSource!;
        Assert.Equal(group, sample.CachedAudioSource.Group!.Name);
        for (var times = 0; times < 2; times++)
        {
            hand.Until(() => sample.IsPlaying);
            hand.Until(() => !sample.IsPlaying);
        }
    }

    [Fact]
    public void Every_setting_takes_effect_and_can_be_reset()
    {
        (string Page, string Row, Key Key, bool AtOnce, Func<object> Seen)[] settings =
        [
            ("LANGUAGE", "LANGUAGE_LANGUAGE", Key.Return, false, static () => LocalizationManager.Language),
            ("AUDIO", "AUDIO_MASTER", Key.A, true, static () => Volume("Master")),
            ("AUDIO", "AUDIO_MUSIC", Key.A, true, static () => Volume("Music")),
            ("AUDIO", "AUDIO_DIALOGUE", Key.A, true, static () => Volume("Voice")),
            ("AUDIO", "AUDIO_SFX", Key.A, true, static () => Volume("SFX")),
            ("CONTROLS", "CONTROLS_VIBRATION", Key.A, true, static () => new Vibration.VibrationValue(1f, 0f, 1f, 0f, 0f).AmplitudeHigh),
            ("VIDEO", "VIDEO_BRIGHTNESS", Key.D, true, static () => Display.Brightness),
            ("VIDEO", "VIDEO_BLOOM", Key.Return, false, static () => Glow().active),
            ("VIDEO", "VIDEO_ANTIALIASING", Key.Return, true, static () => Camera.Main!.Get<PostLayer>()!.AntiAliasing),
            ("VIDEO", "VIDEO_TEXTUREQUALITY", Key.Return, false, static () => Display.TextureMipLimit),
            ("SCREEN", "VIDEO_FULLSCREEN", Key.Return, false, static () => Display.IsFullScreen),
            ("SCREEN", "VIDEO_RESOLUTION", Key.A, false, static () => Display.Width),
            ("SCREEN", "VIDEO_VSYNC", Key.Return, false, static () => Display.VerticalSync),
            ("SCREEN", "TARGETFRAMERATE", Key.D, false, static () => Display.TargetFrameRate),
        ];
        using var game = new SteppedGame(Desktop());
        var hand = MenuHand.Open(game, "keys");
        var first = settings.Select(static setting => setting.Seen()).ToArray();
        var changed = new object[first.Length];
        Visit((setting, i) =>
        {
            hand.Change("MENUITEM_" + setting.Row, setting.Key);
            Assert.True(setting.AtOnce != Equals(first[i], setting.Seen()), $"{setting.Row} takes effect at the wrong moment.");
            hand.Keep();
            changed[i] = setting.Seen();
            Assert.NotEqual(first[i], changed[i]);
        });

        Application.Quit();
        game.StepFrames(1);
        GameLoop.Begin(game.Host);
        hand = MenuHand.Open(game, "keys");
        Assert.Equal(changed, settings.Select(static setting => setting.Seen()));

        Visit((setting, i) =>
        {
            if (Equals(first[i], setting.Seen())) return;
            hand.Defaults();
            hand.Keep();
            Assert.Equal(first[i], setting.Seen());
        });
        Assert.Equal("", string.Join('\n', game.Log.Where(static entry => entry.Level != LogLevel.Info)));

        void Visit(Action<(string Page, string Row, Key Key, bool AtOnce, Func<object> Seen), int> change)
        {
            hand.Choose("MENUITEM_SETTINGS");
            for (var i = 0; i < settings.Length; i++)
            {
                if (i == 0 || settings[i].Page != settings[i - 1].Page) hand.Choose("MENUITEM_" + settings[i].Page);
                change(settings[i], i);
                if (i + 1 == settings.Length || settings[i].Page != settings[i + 1].Page) hand.Back();
            }

            hand.Back();
        }

        static float Volume(string group) => DeprecatedAudioManager.Instance!.mixer!.TryGetVolume(group, out var decibels) ? decibels : 1f;

        static VimbrelPostGlow Glow() =>
            CameraManager.MainGlobalPostProcessVolume!.Profile!.TryGet<VimbrelPostGlow>(out var glow) ? glow : null!;
    }

    [Fact]
    public void Previous_resolution_is_restored_if_the_screen_rejects_a_new_one()
    {
        using var game = new SteppedGame(Desktop(refused: new Vector2Int(400, 225)));
        var hand = MenuHand.Open(game, "keys");
        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_SCREEN");
        hand.Change("MENUITEM_VIDEO_FULLSCREEN", Key.Return);
        hand.Keep();
        var before = (Display.Width, Options.Resolution.Value);
        hand.Change("MENUITEM_VIDEO_RESOLUTION", Key.A);
        Assert.NotEqual(before.Value, Options.Resolution.Value);
        hand.Keep();
        Assert.Equal(before, (Display.Width, Options.Resolution.Value));
        Assert.False(Options.Resolution.DiffersFromSavedValue);
    }

    [Fact]
    public void Unknown_refresh_rate_is_not_shown_as_0()
    {
        using var game = new SteppedGame(new OtherScreen(480, 270) { RefreshRate = 0f });
        var hand = MenuHand.Open(game, "keys");
        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_SCREEN");
        Assert.Equal("480×270", SceneObject.FindFirst<ConfigResolutionMenuComponent>()!.selectionText!.Text);
        List<ConfigFloatMenuComponent> sliders = [];
        SceneObject.FindAll(sliders);
        var frameRate = sliders.Find(static slider => slider.showValue)!.ButtonText!;
        Assert.Equal("Frame rate (∞)", frameRate.Text);
        Assert.False(Options.TargetFrameRate.DiffersFromSavedValue);

        // The player can still set a limit. The highest one is next to "unlimited".
        hand.Change("MENUITEM_TARGETFRAMERATE", Key.A);
        Assert.Equal((120f, "Frame rate (120)"), (Options.TargetFrameRate.Value, frameRate.Text));
    }

    private static OtherScreen Desktop(Vector2Int? refused = null) => new(480, 270)
    {
        OfferedModes = [new DisplayMode(320, 180, 60f), new DisplayMode(400, 225, 60f), new DisplayMode(480, 270, 60f)], Refused = refused
    };

    [Fact]
    public void Unplugging_the_gamepad_does_not_change_the_selected_menu_row()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Open(game, "pad");
        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_AUDIO");
        var row = Selection.Current;
        Assert.Equal(BindingSourceType.Device, InputManager.LastBindingSourceType);
        hand.Unplug();
        Assert.Equal(BindingSourceType.Key, InputManager.LastBindingSourceType);
        Assert.Equal(["MENUITEM_SETTINGS", "MENUITEM_AUDIO"], hand.OpenPages);
        Assert.Same(row, Selection.Current);
    }

    [Fact]
    public void Key_assigned_to_a_new_action_no_longer_triggers_the_old_one()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Open(game, "keys");
        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_CONTROLS");
        var (attack, dodge) = (InputManager.GameAction.Attack, InputManager.GameAction.Dodge);
        Assert.DoesNotContain(Key.K, Keys(attack));
        Bind("CONTROL_PLAYER_ATTACK", Key.K);
        Assert.Contains(Key.K, Keys(attack));

        Bind("CONTROL_PLAYER_DODGE", Key.K);
        Assert.Contains(Key.K, Keys(dodge));
        Assert.DoesNotContain(Key.K, Keys(attack));

        // Escape must cancel the assignment of a key without changing any bindings.
        var before = Keys(dodge);
        Bind("CONTROL_PLAYER_DODGE", Key.Escape);
        Assert.Equal(before, Keys(dodge));
        Assert.Equal(["MENUITEM_SETTINGS", "MENUITEM_CONTROLS"], hand.OpenPages);

        // Assigns all keys of the action "Use" to the attack. In exchange for its last key, "Use" must get another one.
        var use = InputManager.GameAction.Use;
        while (Keys(use) is [var last, ..] && use.Bindings.Count > 1)
        {
            var count = Keys(use).Length;
            Bind("CONTROL_PLAYER_ATTACK", last);
            Assert.Contains(last, Keys(attack));
            if (count == 1) break;
        }

        Assert.Single(Keys(use));
        Assert.NotEmpty(Keys(attack));
        Assert.Empty(Keys(use).Intersect(Keys(attack)));

        void Bind(string action, Key key)
        {
            hand.Choose(action);
            hand.Press(key);
            game.Step(0.4);
        }
    }

    [Fact]
    public void Stick_moves_the_hero_whatever_gamepad_buttons_are_assigned()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Open(game, "pad");
        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_CONTROLS");
        var rows = new List<InputBindingMenuComponent>();
        SceneObject.FindAll(rows);
        Assert.NotEmpty(rows);
        foreach (var row in rows)
        {
            hand.Choose(row.actionName);
            hand.Cancel();
        }

        Assert.All(Directions, static way => Assert.Contains(new DeviceBinding(way.Stick), way.Action.Bindings));

        // Settings of earlier builds may lack the stick. The default settings restore it.
        foreach (var (action, stick) in Directions) action.Remove(new DeviceBinding(stick));
        Options.GameActionSet.Value = InputManager.GameAction.Save();
        hand.Defaults();
        hand.Keep();
        Assert.All(Directions, static way => Assert.Contains(new DeviceBinding(way.Stick), way.Action.Bindings));
    }

    /// <summary>With the keyboard, the rows for the directions are visible, even if a gamepad is connected.</summary>
    [Fact]
    public void Gamepad_buttons_can_not_replace_the_stick_while_a_key_is_expected()
    {
        using var game = new SteppedGame();
        var pad = game.Host.FakeInput.Attach();
        var hand = MenuHand.Open(game, "keys");
        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_CONTROLS");
        foreach (var way in Directions)
        {
            hand.Choose(way.Action.Name);
            game.Host.FakeInput.Press(pad, DeviceControl.Action1);
            game.StepFrames(2);
            game.Host.FakeInput.Release(pad, DeviceControl.Action1);
            game.Step(0.4);
            Assert.Contains(new DeviceBinding(way.Stick), way.Action.Bindings);
            hand.Press(Key.LeftShift);
            game.Step(0.4);
        }
    }

    private static (Engine.InputAction Action, DeviceControl Stick)[] Directions =>
    [
        (InputManager.GameAction.Up, DeviceControl.LeftStickUp), (InputManager.GameAction.Down, DeviceControl.LeftStickDown),
        (InputManager.GameAction.Left, DeviceControl.LeftStickLeft), (InputManager.GameAction.Right, DeviceControl.LeftStickRight),
    ];

    [Fact]
    public void Newly_assigned_key_becomes_the_primary_key_of_its_action()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Open(game, "keys");
        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_CONTROLS");
        var (use, attack) = (InputManager.GameAction.Use, InputManager.GameAction.Attack);
        (Key Pressed, Key[] Use, Key[] Attack)[] choices =
        [
            (Key.RightControl, [Key.RightControl, Key.LeftShift, Key.K], [Key.LeftControl, Key.J]),
            (Key.X, [Key.X, Key.RightControl, Key.K], [Key.LeftControl, Key.J]),
            (Key.Y, [Key.Y, Key.X, Key.K], [Key.LeftControl, Key.J]),
        ];
        foreach (var (pressed, ofUse, ofAttack) in choices)
        {
            hand.Choose("CONTROL_PLAYER_USE");
            hand.Press(pressed);
            game.Step(0.4);
            Assert.Equal(ofUse, Keys(use));
            Assert.Equal(ofAttack, Keys(attack));
        }
    }

    [Fact]
    public void Names_of_keys_are_shown_in_separate_words()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Open(game, "keys");
        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_CONTROLS");
        var keys = new List<KeyCap>();
        SceneObject.FindAll(keys);
        Assert.Contains("Left Shift", keys.Select(static key => key.text.Text));
    }

    private static Key[] Keys(Engine.InputAction action) => [.. action.Bindings.OfType<KeyBinding>().Select(static binding => binding.Key)];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Displaying_a_menu_allocates_no_memory(bool isPaused)
    {
        using var game = new SteppedGame();
        var hand = isPaused ? MenuHand.Begin(game, "keys", "W01_L01") : MenuHand.Open(game, "keys");
        if (isPaused) hand.Pause();
        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_SCREEN");
        game.Step(2.0);
        // An open menu page must not allocate memory. One of 20 samples without allocations is enough, because the next repetition of the
        // music is sometimes prepared during a sample.
        Assert.Contains(Enumerable.Range(0, 20), _ =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.StepFrames(15);
            return GC.GetAllocatedBytesForCurrentThread() == before;
        });
    }
}
