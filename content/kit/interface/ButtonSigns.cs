using System;
using Engine;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>
/// Icons of buttons for prompts and menus, as templates in a separate bundle. Buttons that look the same on all gamepads use the icons of
/// the first gamepad family.
/// </summary>
internal static class ButtonSigns
{
    private const float Size = 56f;

    private static readonly (DeviceFamily Family, string Pictures)[] Families =
    [
        (DeviceFamily.XboxOne, "Letters"), (DeviceFamily.PlayStation4, "Shapes"), (DeviceFamily.PlayStation5, "Shapes"),
        (DeviceFamily.NintendoSwitch, "Turned"),
    ];

    private static readonly (DeviceControl Control, string Picture)[] Common =
    [
        (DeviceControl.LeftStickUp, "StickUp"), (DeviceControl.LeftStickDown, "StickDown"), (DeviceControl.LeftStickLeft, "StickLeft"),
        (DeviceControl.LeftStickRight, "StickRight"),
        (DeviceControl.RightStickUp, "StickUp"), (DeviceControl.RightStickDown, "StickDown"), (DeviceControl.RightStickLeft, "StickLeft"),
        (DeviceControl.RightStickRight, "StickRight"),
        (DeviceControl.LeftStickX, "LeftStick"), (DeviceControl.LeftStickY, "LeftStick"), (DeviceControl.RightStickX, "RightStick"),
        (DeviceControl.RightStickY, "RightStick"),
        (DeviceControl.LeftStickButton, "LeftStickButton"), (DeviceControl.RightStickButton, "RightStickButton"),
        (DeviceControl.DPadUp, "DPadUp"), (DeviceControl.DPadDown, "DPadDown"), (DeviceControl.DPadLeft, "DPadLeft"),
        (DeviceControl.DPadRight, "DPadRight"),
        (DeviceControl.Start, "Start"), (DeviceControl.Options, "Start"), (DeviceControl.Menu, "Start"), (DeviceControl.Plus, "Start"),
        (DeviceControl.Pause, "Start"),
        (DeviceControl.Back, "Select"), (DeviceControl.Select, "Select"), (DeviceControl.View, "Select"), (DeviceControl.Share, "Select"),
        (DeviceControl.Minus, "Select"),
    ];

    private static SceneObject? divider;

    static ButtonSigns() => CleanStart.Register(static () => divider = null);

    /// <summary>
    /// The separator between the icons of two devices. An asset that references this template also loads the bundle with all icons.
    /// </summary>
    public static SceneObject Divider =>
        divider ?? throw new InvalidOperationException("ButtonSigns.Add must be called before ButtonSigns.Divider is used.");

    public static BundlePlan Add(Workshop workshop)
    {
        var bundle = workshop.Keep("button-hints");
        divider = bundle.AddTemplate("ButtonHints/Divider", MakeDivider);
        foreach (var (family, pictures) in Families)
            for (var control = DeviceControl.LeftTrigger; control <= DeviceControl.Action4; control++)
                AddSign(bundle, family, control, $"{pictures}/{control}");
        foreach (var (control, picture) in Common) AddSign(bundle, DeviceFamily.XboxOne, control, "Pad/" + picture);

        // The family "Unknown" contains the icon for unknown buttons and the icons of touch controls.
        AddSign(bundle, DeviceFamily.Unknown, DeviceControl.None, "Pad/None");
        AddSign(bundle, DeviceFamily.Unknown, DeviceControl.Power, "Pad/Dot");
        AddSign(bundle, DeviceFamily.Unknown, DeviceControl.Action1, "Interaction/Generic");
        AddSign(bundle, DeviceFamily.Unknown, DeviceControl.Action2, "Touch/Dodge");
        AddSign(bundle, DeviceFamily.Unknown, DeviceControl.Action3, "Touch/Attack");
        AddSign(bundle, DeviceFamily.Unknown, DeviceControl.Select, "Touch/Accept");
        AddSign(bundle, DeviceFamily.Unknown, DeviceControl.Start, "Touch/Tap");
        AddSign(bundle, DeviceFamily.Unknown, DeviceControl.LeftStickUp, "Pad/Stick");

        // Adds the icons for keyboard and mouse, which have their own family.
        bundle.AddTemplate("ButtonHints/Key", MakeKey);
        AddSign(bundle, DeviceFamily.Steam, DeviceControl.LeftStickUp, "Keys/Arrows");
        var mouse = DeviceControl.Button0;
        foreach (var button in (string[])["LeftButton", "RightButton", "MiddleButton"])
            AddSign(bundle, DeviceFamily.Steam, mouse++, "Mouse/" + button);
        return bundle;
    }

    private static void AddSign(BundlePlan bundle, DeviceFamily family, DeviceControl control, string picture) =>
        bundle.AddTemplate($"ButtonHints/{family} {control}", () => Make(family, control, picture).Object);

    private static DeviceControlArt Make(DeviceFamily family, DeviceControl control, string picture)
    {
        var sign = new SceneObject($"{family} {control}", typeof(RectTransform));
        ((RectTransform)sign.Transform).At(0.5f, 0.5f, Size, Size).Picture(picture);
        var room = sign.Add<LayoutElement>();
        (room.PreferredWidth, room.PreferredHeight) = (Size, Size);
        var art = sign.Add<DeviceControlArt>();
        art.mapping = new DeviceControlMapping(family, control);
        return art;
    }

    private static SceneObject MakeDivider()
    {
        var line = new SceneObject("Divider", typeof(RectTransform));
        ((RectTransform)line.Transform).At(0.5f, 0.5f, 3f, Size * 0.7f).Picture(null).Color = Cream.WithAlpha(0.4f);
        return line;
    }

    private static SceneObject MakeKey()
    {
        var key = Make(DeviceFamily.Steam, DeviceControl.None, "Keys/Cap").Object;
        var name = MenuParts.Area(key.Transform, "Name");
        name.OffsetMin = new Vector2(0f, 10f);
        var text = name.Object.Add<TextElement>();
        text.Font = FontAsset.Body(FontScript.Latin);
        text.FontSize = 28f;
        text.Color = Ink;
        text.Wrapping = false;
        text.TakesPointer = false;
        text.Text = "A";
        var cap = key.Add<KeyCap>();
        (cap.text, cap.room) = (text, key.Get<LayoutElement>());
        return key;
    }
}
