using Engine;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>
/// Builds the virtual stick and buttons for touch screens. Positions and sizes are in percent of the screen's height, measured from the
/// lower corner on the same side.
/// </summary>
internal static class TouchControls
{
    /// <summary>Factor by which positions and sizes are scaled on tablets.</summary>
    private const float OnTablets = 0.75f;

    private const TouchControlContext Play = TouchControlContext.Ingame, Bag = TouchControlContext.Inventory;

    public static void Add(Transform parent)
    {
        AddStick(parent);
        var icons = Icons("Interaction icons");
        Button<AttackButtonEnabler>(parent, TouchControlType.Attack, "Attack", DeviceControl.Action3, DeviceControl.Action3, 15f, 16f, 20f,
            Play);
        Button<TouchControlEnabler>(parent, TouchControlType.Dodge, "Dodge", DeviceControl.Action2, DeviceControl.Action1, 36f, 13f, 15f,
            Play);
        var interact = Button<TouchControlEnabler>(parent, TouchControlType.Interact, null, DeviceControl.Action1, DeviceControl.Action2,
            31f, 34f, 15f, Play);
        var shown = interact.Object.Add<UpdateTouchInteractionIcon>();
        shown.iconData = icons;
        // A text wider than 300 units could overlap the inventory button.
        shown.words = Area(interact, "What to do").At(0.5f, 0.5f, 300f, 80f, new Vector2(0f, 130f))
            .Words(36f, Cream, Alignment.Bottom, TextType.Body, TextStyle.Outline);
        shown.words.Fit([36f, 30f, 26f], lastLines: 2);
        interact.Get<TouchButtonControlNonAlloc>()!.Button.IdleSprite = icons.GenericInteractionSprite;
        var bag = Button<InventoryControlEnabler>(parent, TouchControlType.Inventory, "Inventory", DeviceControl.Action4,
            DeviceControl.Action4, 11f, 40f, 13f, Play | Bag);
        bag.inventoryClosedSprite = InterfacePictures.Get("Touch/Inventory");
        bag.inventoryOpenSprite = InterfacePictures.Get("Touch/InventoryOpen");
        bag.inventoryCanUseItemSprite = InterfacePictures.Get("Touch/InventoryCanUseItem");
        Button<TouchControlEnabler>(parent, TouchControlType.UseInventoryItem, "UseInventoryItem", DeviceControl.Action1,
            DeviceControl.Action2, 15f, 16f, 20f, Bag);
        foreach (var (type, picture, target,
            x) in ((TouchControlType, string, DeviceControl, float)[])[(TouchControlType.Pause, "Pause", DeviceControl.Start, 7f),
            (TouchControlType.PhotoBooth, "PhotoBooth", DeviceControl.Button10, 18f)])
        {
            var enabler = type == TouchControlType.PhotoBooth
                ? Button<PhotoBoothEnabler>(parent, type, picture, target, target, x, -7f, 9f, Play)
                : Button<TouchControlEnabler>(parent, type, picture, target, target, x, -7f, 9f, Play);
            var button = enabler.Get<TouchButtonControlNonAlloc>()!;
            (button.Anchor, button.canBeMirrored) = (ScreenAnchor.TopRight, false);
        }
    }

    public static InteractionIconData Icons(string name)
    {
        var icons = DataAsset.Create<InteractionIconData>();
        icons.Name = name;
        icons.GenericInteractionSprite = InterfacePictures.Get("Interaction/Generic");
        icons.KnockOnDoorSprite = InterfacePictures.Get("Interaction/KnockOnDoor");
        icons.PickUpSprite = InterfacePictures.Get("Interaction/PickUp");
        icons.ExamineSprite = InterfacePictures.Get("Interaction/Examine");
        icons.TalkSprite = InterfacePictures.Get("Interaction/Talk");
        icons.PushPullSprite = InterfacePictures.Get("Interaction/PushPull");
        icons.KickSprite = InterfacePictures.Get("Interaction/Kick");
        icons.ExitAreaSprite = InterfacePictures.Get("Interaction/ExitArea");
        return icons;
    }

    private static void AddStick(Transform parent)
    {
        var thing = Make(parent, nameof(TouchControlType.TouchStick));
        var stick = thing.Add<TouchStickControlNonAlloc>();
        stick.Anchor = ScreenAnchor.BottomLeft;
        stick.Offset = new Vector2(22f, 24f);
        stick.ActiveArea = new Rect(0f, 0f, 40f, 75f);
        stick.KnobRange = 11f;
        (stick.Ring.IdleSprite, stick.Ring.Size) = (InterfacePictures.Get("Touch/Ring"), new Vector2(30f, 30f));
        (stick.Knob.IdleSprite, stick.Knob.Size) = (InterfacePictures.Get("Touch/Knob"), new Vector2(14f, 14f));
        stick.useTabletOffset = true;
        stick.tabletOffset = stick.Offset * OnTablets;
        stick.useTabletSize = true;
        stick.tabletRingSize = stick.Ring.Size * OnTablets;
        stick.tabletKnobSize = stick.Knob.Size * OnTablets;
        stick.tabletKnobRange = stick.KnobRange * OnTablets;
        thing.Add<TouchStickScaler>();
        Finish<TouchControlEnabler>(thing, Play);
    }

    private static T Button<T>(Transform parent, TouchControlType type, string? picture, DeviceControl target, DeviceControl oriental,
        float x, float y, float size, TouchControlContext where) where T : TouchControlEnabler, new()
    {
        var thing = Make(parent, type.ToString());
        var button = thing.Add<TouchButtonControlNonAlloc>();
        button.type = type;
        button.Target = target;
        button.OrientalTarget = oriental;
        button.Offset = new Vector2(-x, y);
        if (picture is not null) button.Button.IdleSprite = InterfacePictures.Get($"Touch/{picture}");
        button.Button.Size = new Vector2(size, size);
        button.useTabletOffset = true;
        button.tabletOffset = button.Offset * OnTablets;
        button.useTabletSize = true;
        button.tabletSize = button.Button.Size * OnTablets;
        thing.Add<TouchControlScaler>();
        return Finish<T>(thing, where);
    }

    private static SceneObject Make(Transform parent, string name)
    {
        var thing = new SceneObject(name, typeof(RectTransform));
        thing.Transform.SetParent(parent, keepWorldPlacement: false);
        return thing;
    }

    private static T Finish<T>(SceneObject thing, TouchControlContext where) where T : TouchControlEnabler, new()
    {
        thing.Add<TouchControlInterpolatee>();
        var animator = thing.Add<TouchControlAnimator>();
        animator.animationList.Add(Pulse(TouchControlAnimationType.ButtonPressed, priority: 1, seconds: 0.16f, size: 0.9f));
        animator.animationList.Add(Pulse(TouchControlAnimationType.InteractionAvailableFlash, priority: 2, seconds: 0.35f, size: 1.25f));
        animator.animationList.Add(Pulse(TouchControlAnimationType.Tutorial, priority: 3, seconds: 1f, size: 1.2f));
        var enabler = thing.Add<T>();
        enabler.enabledStates = where;
        return enabler;
    }

    private static TouchControlAnimation Pulse(TouchControlAnimationType type, int priority, float seconds, float size) =>
        new()
        {
            Type = type, Priority = priority, Duration = seconds,
            sizeCurve = new Curve(new CurveKey(0f, 1f), new CurveKey(0.4f, size), new CurveKey(1f, 1f))
        };
}
