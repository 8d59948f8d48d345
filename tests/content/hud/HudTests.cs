using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests that the parts of a level's HUD appear when needed, show the right values, and disappear again.</summary>
public sealed class HudTests
{
    private static HealthBarUI Hearts => IngameUIManager.BarUIs!.healthBar!;

    [Fact]
    public void Heart_gauge_appears_when_health_changes_and_disappears_after_a_while()
    {
        using var game = Open();
        var gauges = Hearts.Transform.Parent!.Get<CanvasGroup>()!;
        game.Step(8.0);
        Assert.Equal(0f, gauges.Alpha);
        var health = PlayerManager.Health!;
        // Changes the health faster than the gauge can show it.
        health.Health = 1;
        game.StepFrames(2);
        health.Health = 3;
        game.StepFrames(2);
        health.Health = 2;
        game.Step(1.0);
        Assert.Equal((1f, 2f), (gauges.Alpha, Hearts.InternalValue));
        Assert.Equal(Hearts.GetGaugeHeight(), Hearts.setup.gauge.PreferredHeight, 0.5f);
        // Saving and loading must keep the gauge's state.
        var saved = Snapshot.Write(Hearts);
        Snapshot.Read(Hearts, saved);
        Assert.Equal(saved, Snapshot.Write(Hearts));
        health.Health = health.maxHealth;
        game.Step(8.0);
        Assert.Equal(0f, gauges.Alpha);
        Assert.Equal("", string.Join('\n', game.Log.Where(static entry => entry.Level != LogLevel.Info)));
    }

    [Fact]
    public void Extra_heart_progress_bar_disappears_when_all_hearts_have_been_earned()
    {
        using var game = Open();
        var (health, gauge) = (PlayerManager.Health!, IngameUIManager.BarUIs!.XPBar!.Get<CanvasGroup>()!);
        health.maxHealth = health.baseMaxHealth + health.XPNeededAtLevel.Length - 1;
        var saved = Snapshot.Write(health);
        Assert.Equal(1f, gauge.Alpha);
        health.XP = health.XPNeededForNextLevel;
        game.Step(8.0);
        Assert.Equal(0f, gauge.Alpha);
        Snapshot.Read(health, saved);
        IngameUIManager.BarUIs.XPBar!.RefreshAppearance();
        Assert.Equal(1f, gauge.Alpha);
    }

    [Fact]
    public void Experience_gauge_glows_when_the_hero_collects_stars()
    {
        using var game = Open();
        game.Step(3.0);
        var liquid = IngameUIManager.BarUIs!.XPBar!.setup.gauge.Get<Image>()!;
        var color = liquid.Color;
        PlayerManager.Health!.XP++;
        game.Step(0.3);
        Assert.True(liquid.Color.g > color.g + 0.2f, $"{color} became {liquid.Color}");
        game.Step(2.0);
        Assert.Equal(color, liquid.Color);
    }

    [Fact]
    public void Light_effects_of_the_heart_gauge_stay_within_its_frame()
    {
        using var game = Open();
        var setup = Hearts.healthSetup;
        foreach (var sections in (int[])[3, 7, 15])
        {
            Hearts.SetupSections(sections);
            game.StepFrames(2);
            var (bottom, top) = (Edges(Hearts.setup.barBottom.Area).Low, Edges(Hearts.setup.barTop.Area).High);
            foreach (var light in (TInterpolator[])[setup.filamentFlash, setup.filamentThreadGlow])
            {
                var (low, high) = Edges((RectTransform)light.Transform);
                Assert.True(low.x > bottom.x && low.y > bottom.y && high.x < top.x && high.y < top.y,
                    $"{light.Name} reaches from {low} to {high}, the gauge from {bottom} to {top}.");
            }
        }

        static (Vector3 Low, Vector3 High) Edges(RectTransform area) =>
            (area.TransformPoint(new Vector3(area.Rect.x, area.Rect.y)),
                area.TransformPoint(new Vector3(area.Rect.x + area.Rect.width, area.Rect.y + area.Rect.height)));
    }

    [Fact]
    public void Using_the_keyboard_does_not_change_the_size_of_touch_controls()
    {
        using var game = Open(new OtherScreen(1280, 800) { Density = 160f });
        var input = game.Host.FakeInput;
        Tap(input, game, new Vector2(640f, 360f));
        game.Step(0.5);
        var before = Sizes();
        input.Press(Key.W);
        game.StepFrames(2);
        input.Release(Key.W);
        game.Step(0.5);
        Tap(input, game, new Vector2(640f, 360f));
        game.Step(0.5);
        Assert.NotEmpty(before);
        Assert.Equal(before, Sizes());

        static Vector2[] Sizes()
        {
            var controls = new List<TouchControlScaler>();
            SceneObject.FindAll(controls);
            return [.. controls.SelectMany(static control => control.Get<ITouchControlNonAlloc>()!.TouchSprites)
                .Select(static sprite => sprite.Size)];
        }
    }

    [Fact]
    public void Remaining_hearts_are_shown_below_the_heros_feet()
    {
        using var game = Open();
        var health = PlayerManager.Health!;
        foreach (var most in (int[])[5, 7, 12])
        {
            health.Health = health.maxHealth = most;
            game.Step(1.0);
            health.Health--;
            game.Step(1.0);
            var row = SceneObject.FindFirst<HealthIndicator>()!;
            Assert.Equal(1f, row.Get<CanvasGroup>()!.Alpha);
            var places = row.FindChildWithName(nameof(HealthIndicator))!.GetChildren().Where(static place => place.Object.ActiveSelf);
            Assert.Equal(most, places.Count());
            Assert.Equal(most - 1, places.Count(static place => place.GetInChildren<CanvasGroup>()!.Alpha > 0f));
        }
    }

    /// <summary>The hearts must not cover an enemy in front of the hero, and scenery in front of him must not cover the hearts.</summary>
    [Fact]
    public void Remaining_hearts_are_drawn_above_the_scenery_and_below_characters()
    {
        var window = new ShutteredWindow(new SdlWindow("Hearts", new Vector2Int(640, 360))) { IsShut = true };
        using var game = Open(window);
        PlayerManager.Health!.Health--;
        game.Step(1.0);
        var camera = CameraManager.Camera!;
        var heart = SceneObject.FindFirst<HealthIndicator>()!.FindChildWithName("02")!.TransformPoint(Vector3.Right * 15f);
        Assert.True(IsRed(), "nothing in front of the heart");

        var thing = new SceneObject("Thing");
        // The hearts' canvas is closer to the camera than everything in the level.
        thing.Transform.Position = heart + camera.Transform.Forward * 6f;
        thing.Add<MeshFilter>().SharedMesh = new Card().Block(0f, -0.5f, 0f, 1f, 1f, 1f).Fold("Thing");
        var look = thing.Add<MeshRenderer>();
        look.SharedMaterial = new Material("Level/Paper");
        Assert.True(IsRed(), "scenery in front of the heart");
        look.SharedMaterial = Foes.Spider().Skin.SharedMaterial;
        Assert.False(IsRed(), "an enemy in front of the heart");

        bool IsRed()
        {
            window.IsShut = false;
            game.StepFrames(2);
            window.IsShut = true;
            var at = camera.WorldToScreen(heart);
            var seen = Picture.OfScreen()[(int)at.x, (int)at.y];
            return seen.r > 120 && seen.r > 2 * seen.g;
        }
    }

    [Fact]
    public void Collected_item_is_fully_visible_if_the_hero_is_at_the_top_of_the_screen()
    {
        using var game = Open();
        var camera = CameraManager.Camera!.Transform;
        CameraManager.CameraController!.isActive = false;
        camera.Position += camera.Up * (Vector3.Dot(PlayerManager.Position - camera.Position, camera.Up)
            - 0.6f * CameraManager.Camera.OrthographicSize);
        InventoryManager.Instance!.AddInventoryItem(InventoryItemType.NUT, silent: false);
        game.Step(0.8);
        var shown = SceneObject.FindFirst<InventoryUI>()!.FindChildWithName("AnimatedSprites")!.GetChildren()
            .Single(static place => place.Object.ActiveSelf);
        var top = shown.TransformPoint(Vector3.Up * 55f);
        Assert.InRange(CameraManager.Camera.WorldToScreen(top).y, 0.8f * Display.Height, Display.Height);
    }

    [Fact]
    public void All_items_in_the_bag_are_visible_if_the_hero_is_at_the_edge_of_the_screen()
    {
        using var game = Open();
        foreach (var item in (InventoryItemType[])[InventoryItemType.BATTERY_01, InventoryItemType.BATTERY_02,
            InventoryItemType.BATTERY_03, InventoryItemType.BATTERY_04])
            InventoryManager.Instance!.AddInventoryItem(item, silent: true);
        var camera = CameraManager.Camera!.Transform;
        CameraManager.CameraController!.isActive = false;
        foreach (var side in (float[])[-1.6f, 1.6f])
        {
            camera.Position += camera.Right * (Vector3.Dot(PlayerManager.Position - camera.Position, camera.Right)
                - side * CameraManager.Camera.OrthographicSize);
            PlayerManager.Inventory!.ActiveItemIndex = side < 0f ? 3 : 0;
            PlayerManager.Inventory.OpenInventory();
            game.Step(0.5);
            var shown = SceneObject.FindFirst<InventoryUI>()!.FindChildWithName("StaticSprites")!.GetChildren()
                .Where(static place => place.Object.ActiveSelf).ToArray();
            Assert.Equal(4, shown.Length);
            foreach (var edge in (float[])[-55f, 55f])
                Assert.All(shown, place =>
                    Assert.InRange(CameraManager.Camera.WorldToScreen(place.TransformPoint(Vector3.Right * edge)).x, 0f, Display.Width));
            PlayerManager.Inventory.CloseInventory();
            game.Step(0.5);
        }
    }

    [Fact]
    public void Unchanged_HUD_allocates_no_memory()
    {
        using var game = Open();
        PlayerManager.Health!.Health--;
        game.Step(4.0);
        // Only one of the 20 samples must be free of memory allocations and layout updates, because the level itself sometimes starts an
        // effect or repeats its music.
        Assert.Contains(Enumerable.Range(0, 20), _ =>
        {
            var before = (GC.GetAllocatedBytesForCurrentThread(), Layout.Passes);
            game.StepFrames(15);
            return (GC.GetAllocatedBytesForCurrentThread(), Layout.Passes) == before;
        });
    }

    [Fact]
    public void Button_symbols_change_immediately_when_another_gamepad_is_used()
    {
        using var game = Open();
        var input = game.Host.FakeInput;
        PlayerManager.Health!.Health = 3;
        var (letters, shapes) = (input.Attach(), input.Attach("Pad", DeviceFamily.PlayStation4));
        game.StepFrames(3);
        foreach (var (pad, family) in ((long, DeviceFamily)[])[(letters, DeviceFamily.XboxOne), (shapes, DeviceFamily.PlayStation4),
            (letters, DeviceFamily.XboxOne)])
        {
            input.Press(pad, DeviceControl.Action2);
            game.StepFrames(1);
            input.Release(pad, DeviceControl.Action2);
            game.StepFrames(1);
            Assert.Equal(family, Style());
        }

        input.Press(Key.W);
        game.StepFrames(1);
        input.Release(Key.W);
        game.StepFrames(1);
        Assert.Equal(DeviceFamily.Steam, Style());
        Tap(input, game, new Vector2(640f, 360f));
        game.Step(1.0);
        Assert.Equal((DeviceFamily.Unknown, 3f), (Style(), Hearts.InternalValue));
        var gauges = new List<HealthBarUI>();
        SceneObject.FindAll(gauges);
        Assert.Single(gauges);
        Assert.Equal("", string.Join('\n', game.Log.Where(static entry => entry.Level != LogLevel.Info)));

        static DeviceFamily Style()
        {
            var sign = ButtonHintUtility.GetButtonHint(InputManager.GameAction.Use)!;
            var style = sign.Get<DeviceControlArt>()!.mapping.style;
            PoolManager.Free(sign);
            return style;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Touch_controls_work_in_the_normal_and_the_mirrored_layout(bool isMirrored)
    {
        using var game = Open();
        SaveManager.Configuration.MirrorControls.Value = isMirrored;
        var fingers = game.Host.FakeInput;
        // The first touch shows the touch controls. Only the next one can hold the stick.
        Tap(fingers, game, new Vector2(640f, 360f));
        game.Step(1.0);
        Assert.Equal(IngameUIManager.UIType.Touch, IngameUIManager.CurrentUIType);
        var place = new Vector2(isMirrored ? 1100f : 180f, 200f);
        var before = PlayerManager.Position;
        fingers.Touch(7, place);
        game.StepFrames(2);
        fingers.MoveTouch(7, place + new Vector2(120f, 0f));
        game.Step(0.8);
        fingers.EndTouch(7, place + new Vector2(120f, 0f));
        game.Step(0.5);
        Assert.InRange(PlayerManager.Position.x - before.x, 0.8f, 5f);

        // The pause button stays on the right, even if the touch controls are mirrored.
        Tap(fingers, game, new Vector2(1280f - 0.07f * 720f, 720f - 0.07f * 720f));
        game.Step(0.5);
        Assert.True(TimeManager.IsPaused && IngameUIManager.PauseMenu!.IsActive);
        Assert.Equal("", string.Join('\n', game.Log.Where(static entry => entry.Level != LogLevel.Info)));
    }

    /// <summary>
    /// Otherwise, players with a touch screen could defeat enemies without the sword. The enemy stands in the middle of the screen, which
    /// hidden parts of the HUD must not cover.
    /// </summary>
    [Fact]
    public void Taps_reach_enemies_without_hurting_them()
    {
        using var game = Open();
        var (fingers, middle) = (game.Host.FakeInput, new Vector2(640f, 360f));
        // The first touch only shows the touch controls.
        Tap(fingers, game, middle);
        game.Step(0.5);
        var ray = CameraManager.Camera!.ScreenRay(middle);
        Assert.True(Physics.RayCast(ray.Origin, ray.Direction, out var ground, float.PositiveInfinity));
        var enemy = PracticeGround.Dummy.Stand(ground.Point, fights: false);
        game.StepFrames(2);
        fingers.Touch(1, middle);
        game.StepFrames(1);
        Assert.True(InputManager.GameAction.Tap.WasPressed);
        game.StepFrames(2);
        Assert.Empty(enemy.Hits);
    }

    [Fact]
    public void Subtitles_do_not_cover_the_name_of_the_object_in_reach_on_touch_screens()
    {
        using var game = Open();
        Tap(game.Host.FakeInput, game, new Vector2(640f, 360f));
        game.Step(0.5);
        var name = (RectTransform)SceneObject.FindFirst<InteractionHint>()!.Transform;
        var subtitles = (RectTransform)IngameUIManager.Subtitles!.Transform;
        Assert.True(name.TransformPoint(new Vector3(0f, name.Rect.y)).y
            >= subtitles.TransformPoint(new Vector3(0f, subtitles.Rect.y + subtitles.Rect.height)).y);
    }

    private static void Tap(FakeInput fingers, SteppedGame game, Vector2 at)
    {
        fingers.Touch(1, at);
        game.StepFrames(3);
        fingers.EndTouch(1, at);
        game.StepFrames(2);
    }

    /// <summary>Saves images of the HUD, to be judged by eye.</summary>
    [LongFact]
    public void HUD_can_be_rendered_on_small_and_large_screens()
    {
        LookAtAll(new OtherScreen(1280, 720), "display");
        LookAtAll(new OtherScreen(2400, 1080) { Density = 420f, Notch = 96f }, "display-phone");
        LookAtAll(new OtherScreen(3840, 2160) { Density = 160f }, "display-large");
    }

    private static void LookAtAll(OtherScreen window, string prefix)
    {
        using var game = Open(window);
        PlayerManager.Health!.Health = 3;
        IngameUIManager.LevelText!.ShowName();
        ObjectiveManager.SetObjective("OBJECTIVE_W00_BOX", 1, notify: true,
            new ObjectiveData(9f, ObjectiveData.InputType.Move, overrideDuration: true));
        game.Step(1.2);
        Look("display");
        IngameUIManager.Subtitles![0] = "Somebody has shut the lid.";
        InventoryManager.Instance!.AddInventoryItem(InventoryItemType.NUT, silent: false);
        game.Step(0.6);
        Look("display-new-thing");
        game.Step(2.0);
        InventoryManager.Instance!.AddInventoryItem(InventoryItemType.HANDLE_01, silent: false);
        game.Step(2.0);
        PlayerManager.Inventory!.OpenInventory();
        game.Step(0.6);
        Look("display-bag");
        PlayerManager.Inventory!.CloseInventory();
        game.Step(0.5);
        Tap(game.Host.FakeInput, game, new Vector2(Display.Width, Display.Height) * 0.5f);
        game.Step(1.0);
        Look("display-touch");
        IngameUIManager.PhotoBooth!.OpenBooth();
        game.Step(0.5);
        Look("display-photo");
        window.IsLookedAt = true;
        IngameUIManager.PhotoBooth!.TakeScreenShot();
        game.Step(1.0);
        Assert.True(IngameUIManager.UIEnabled);
        Look("display-photo-taken");

        void Look(string name)
        {
            window.IsLookedAt = true;
            game.StepFrames(1);
            Picture.OfScreen().Save(name.Replace("display", prefix, StringComparison.Ordinal));
            window.IsLookedAt = false;
        }
    }

    private static SteppedGame Open(GameWindow? window = null)
    {
        var game = new SteppedGame(window);
        WholeGame.Launch("W00_L01");
        for (var frames = 0; frames < 600 && !(IngameUIManager.HasInstance && PlayerManager.PlayerManagerAndPlayerExists); frames++)
            game.StepFrames(1);
        game.Step(0.5);
        return game;
    }
}
