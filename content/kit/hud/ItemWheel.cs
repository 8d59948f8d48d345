using System;
using Engine;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>
/// Builds the HUD elements that follow the hero through the level: the seven inventory slots above him, and the hearts below his feet.
/// </summary>
internal static class ItemWheel
{
    private const int Places = 7;
    private const float Size = 110f, Spacing = 124f;

    /// <summary>Interface units per metre.</summary>
    private const float Unit = 100f;

    public static void Make(IngameUIManager display)
    {
        var root = Area(display, "With the hero").At(0.5f, 0.5f, 1000f, 600f);
        root.LocalScale = Vector3.One / Unit;
        root.LocalRotation = Views.Rotation;
        root.Object.Add<Canvas>().Mode = CanvasMode.World;
        root.Object.Add<CanvasGroup>().BlocksPointer = false;
        root.Object.Add<ShownWithDisplay>();
        var scaler = root.Object.Add<InventoryUIScaler>();
        scaler.followPlayer = true;
        scaler.defaultCameraSize = 5.4f;
        scaler.MobileUIScaleFactor = 1.25f;
        // Moves the elements towards the camera, so that floors and houses don't hide them.
        scaler.offset = Views.Rotation * Vector3.Back * 8f;

        var wheel = Area(root, "Wheel");
        (scaler.hanging, scaler.reach, scaler.spacing) = (wheel, 380f, Spacing);
        var items = wheel.Object.Add<InventoryUI>();
        items.inventoryCameraTarget.ignoreTimeScale = true;
        foreach (var (world, colors) in ((World, string)[])[(World.Thehub, "Dusk"), (World.ZevezozIziva, "Meadow"),
            (World.ClockworkTown, "Clockwork"), (World.TheHollow, "Hollow")])
            items.worldSprites.Add(new InventoryUI.SpriteSet
            {
                world = world, border = InterfacePictures.Get($"Slot/{colors}Border"),
                background = InterfacePictures.Get($"Slot/{colors}Background")
            });
        // The level is shown in grey while the inventory is open. Images with this stencil value keep their colours.
        var colored = new Material("Interface/Marked") { Name = "Coloured", Stencil = StencilTest.Mark(2, 2) };
        foreach (var row in (string[])["StaticSprites", "AnimatedSprites"])
        {
            var places = Area(wheel, row);
            for (var i = 0; i < Places; i++) AddPlace(places, i, colored);
        }

        var popIn = Area(wheel, "PopInLocation").At(0.5f, 0.5f, 10f, 10f, new Vector2(0f, 90f));
        popIn.LocalScale = Vector3.One * 0.02f;
        var name = Area(wheel, "ItemName").At(0.5f, 0.5f, 700f, 60f, new Vector2(0f, 176f));
        Area(Area(name, "Container"), "Description").Words(36f, Cream, Alignment.Center, TextType.Body, TextStyle.Outline);
        AddHearts(root);
    }

    /// <summary>Adds two arrows for scrolling through the inventory on a touch screen.</summary>
    public static void AddArrows(RectTransform safe)
    {
        const UIHideOnPause.ActivationState withBag = UIHideOnPause.ActivationState.ShowOnEnter | UIHideOnPause.ActivationState.HideOnExit;
        var area = Area(safe, "Arrows");
        var buttons = area.Object.Add<InventoryTouchButtons>();
        foreach (var (side, picture, operation) in ((float, string, string)[])[(-1f, "Left", nameof(InventoryTouchButtons.ScrollLeft)),
            (1f, "Right", nameof(InventoryTouchButtons.ScrollRight))])
        {
            var arrow = Area(area, picture).At(0.5f, 0.5f, 130f, 130f, new Vector2(side * 560f, 250f));
            arrow.Picture($"Touch/{picture}", takesPointer: true);
            arrow.Object.Add<Button>().Wired.Add(buttons, operation);
        }

        var hide = area.Object.Add<UIHideOnPause>();
        (hide.inventory, hide.pauseInterpolator) = (withBag, area.Fade(LevelDisplay.Quick, LevelDisplay.Quick));
        area.Get<CanvasGroupInterpolatee>()!.alphaControlsInteraction = true;
    }

    /// <summary>Adds an inventory slot. The slots form a low arc and get smaller towards both ends.</summary>
    private static void AddPlace(RectTransform row, int index, Material colored)
    {
        var way = index - Places / 2;
        var place = Area(row, $"{index}").At(0.5f, 0.5f, Size, Size, new Vector2(way * Spacing, 270f - way * way * 7f));
        place.LocalScale = Vector3.One * (way == 0 ? 1.3f : 1f - 0.08f * MathF.Abs(way));
        Area(place, "background").Picture("Slot/DuskBackground").Material = colored;
        var sprite = Area(place, "Sprite");
        sprite.Fill(14f);
        sprite.Picture(null);
        Area(place, "border").Picture("Slot/DuskBorder").Material = colored;
    }

    private static void AddHearts(RectTransform root)
    {
        // The hero's maximum number of hearts.
        const int hearts = 14;
        const float size = 30f;
        var holder = Area(root, "Hearts").At(0.5f, 0.5f, hearts * size, size, new Vector2(0f, -52f));
        LevelDisplay.HideBehindMenus(holder);
        var shown = Area(holder, "Shown");
        shown.Object.Add<CanvasGroup>().Alpha = 0f;
        var row = Area(shown, nameof(HealthIndicator));
        // Enemies in front of the hero cover the hearts.
        var paper = new Material("Interface/Plain") { Name = "Hearts", Stencil = FigureCard.Below };
        for (var i = 0; i < hearts; i++)
        {
            var heart = Area(row, $"{i:00}").At(0f, 0.5f, size, size, new Vector2(i * size, 0f));
            // The socket is also visible around a full heart. Its light edge distinguishes the hearts from those to collect, and keeps lost
            // ones visible on dark ground.
            heart.Picture("Heart/Empty").Material = paper;
            var full = Area(heart, "Full");
            full.Object.Add<CanvasGroup>();
            full.Picture("Heart/Full").Material = paper;
            full.Object.Speaker("Comes back", Sounds.Of("HeartBack"));
        }

        shown.Object.Add<HealthIndicator>();
    }
}
