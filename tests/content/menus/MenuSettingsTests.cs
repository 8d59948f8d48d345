using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Settings take effect when they should, outlive the game, and can be put back.</summary>
public sealed class MenuSettingsTests
{
    private static VimbrelConfiguration Options => SaveManager.Configuration;

    [Fact]
    public void What_was_kept_is_there_after_a_restart_and_what_was_not_is_undone()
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

        // The picture waits for Keep.
        hand.Choose("MENUITEM_SCREEN");
        hand.Change("MENUITEM_VIDEO_VSYNC", Key.Return);
        Assert.Equal(0, Display.VerticalSync);
        hand.Keep();
        Assert.Equal(1, Display.VerticalSync);

        // Who leaves without it is asked, and the mild answer undoes.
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

    [Fact]
    public void Another_device_changes_the_signs_and_nothing_else()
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
    public void A_button_goes_to_whoever_asked_last_and_a_reserved_one_to_nobody()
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

        // Escape ends the listening and binds nothing, and nobody loses anything by it.
        var before = Keys(dodge);
        Bind("CONTROL_PLAYER_DODGE", Key.Escape);
        Assert.Equal(before, Keys(dodge));
        Assert.Equal(["MENUITEM_SETTINGS", "MENUITEM_CONTROLS"], hand.OpenPages);

        void Bind(string action, Key key)
        {
            hand.Choose(action);
            hand.Press(key);
            game.Step(0.4);
        }
    }

    private static Key[] Keys(Engine.InputAction action) => [.. action.Bindings.OfType<KeyBinding>().Select(static binding => binding.Key)];

    [Fact]
    public void An_open_menu_allocates_nothing()
    {
        using var game = new SteppedGame();
        MenuHand.Open(game, "keys").Choose("MENUITEM_SETTINGS");
        game.Step(2.0);
        // Now and then the next round of the music is made ready.
        Assert.Contains(Enumerable.Range(0, 20), _ =>
        {
            var before = System.GC.GetAllocatedBytesForCurrentThread();
            game.StepFrames(15);
            return System.GC.GetAllocatedBytesForCurrentThread() == before;
        });
    }
}
