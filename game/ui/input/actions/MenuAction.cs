using Engine;

/// <summary>Input actions in menus, prompts and the photo booth. Their bindings are fixed, so that the player can always go back.</summary>
public sealed class MenuAction : ActionSet
{
    public MenuAction(BindingSourceType initialInputType)
    {
        LastInputType = initialInputType;
        Left = CreateAction("MENU_MOVE_LEFT");
        Right = CreateAction("MENU_MOVE_RIGHT");
        Up = CreateAction("MENU_MOVE_UP");
        Down = CreateAction("MENU_MOVE_DOWN");
        Select = CreateAction("MENU_SELECT");
        Back = CreateAction("MENU_BACK");
        Close = CreateAction("MENU_CLOSE");
        Revert = CreateAction("MENU_REVERT");
        Apply = CreateAction("MENU_APPLY");
        Movement = new TwoAxisAction(Left, Right, Down, Up);
        OpenPhotoBooth = CreateAction("MENU_OPEN_PHOTOBOOTH");
        SharePhoto = CreateAction("MENU_SHARE_PHOTO");
        SetDefaults();
    }

    public Engine.InputAction Left { get; }
    public Engine.InputAction Right { get; }
    public Engine.InputAction Up { get; }
    public Engine.InputAction Down { get; }
    public Engine.InputAction Select { get; }
    public Engine.InputAction Back { get; }

    /// <summary>Has no default binding, because menus are closed with <see cref="Back"/>.</summary>
    public Engine.InputAction Close { get; }

    public Engine.InputAction Revert { get; }
    public Engine.InputAction Apply { get; }
    public TwoAxisAction Movement { get; }
    public Engine.InputAction OpenPhotoBooth { get; }
    public Engine.InputAction SharePhoto { get; }

    private void SetDefaults()
    {
        var (confirm, back) = FaceButtons.ForPlayer();
        Select.AddDefault(confirm);
        Back.AddDefault(back);
        Up.AddDefaults(DeviceControl.LeftStickUp, DeviceControl.RightStickUp, DeviceControl.DPadUp);
        Up.AddDefault(Key.W);
        Up.AddDefault(Key.UpArrow);
        Down.AddDefaults(DeviceControl.DPadDown, DeviceControl.RightStickDown, DeviceControl.LeftStickDown);
        Down.AddDefault(Key.S);
        Down.AddDefault(Key.DownArrow);
        Right.AddDefaults(DeviceControl.DPadRight, DeviceControl.RightStickRight, DeviceControl.LeftStickRight);
        Right.AddDefault(Key.D);
        Right.AddDefault(Key.RightArrow);
        Left.AddDefaults(DeviceControl.DPadLeft, DeviceControl.RightStickLeft, DeviceControl.LeftStickLeft);
        Left.AddDefault(Key.A);
        Left.AddDefault(Key.LeftArrow);
        Select.AddDefault(Key.Space);
        Select.AddDefault(Key.Return);
        Back.AddDefault(Key.Escape);
        Back.AddDefault(MouseControl.Button4);
        Back.AddDefault(MouseControl.RightButton);
        Back.AddDefaults(FaceButtons.Commands).AddDefault(DeviceControl.Minus);
        Apply.AddDefault(DeviceControl.Action3);
        Revert.AddDefault(DeviceControl.Action4);
        OpenPhotoBooth.AddDefault(DeviceControl.Button10);
        SharePhoto.AddDefault(DeviceControl.Button11);
    }
}
