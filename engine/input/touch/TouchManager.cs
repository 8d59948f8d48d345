using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Manages the on-screen controls and shows or hides all of them together. Its object must have a RectTransform and gets a canvas just
/// above the HUD.
/// </summary>
public sealed class TouchManager : Component
{
    private static readonly List<TouchControl> Controls = [];
    private static TouchManager? current;
    private static (int Width, int Height, ScreenOrientation Orientation) screen;

    [Serialized] private bool controlsEnabled = true;

    static TouchManager() => CleanStart.Register(Reset);

    public bool ControlsEnabled
    {
        get => controlsEnabled;
        set
        {
            if (controlsEnabled == value) return;
            controlsEnabled = value;
            RefreshAll();
        }
    }

    /// <summary>The number of updates so far, for the controls.</summary>
    internal static ulong Tick { get; private set; }

    private static bool AreWanted => current is { controlsEnabled: true };

    protected internal override void OnCreated()
    {
        if (Transform is not RectTransform) EngineLog.Error(
            "The touch controls are invisible, because the object with the TouchManager has no RectTransform.", this);
        else if (Canvases.RootOf(Transform) is null) Object.Add<Canvas>().Order = CanvasOrder.TouchControls;
    }

    protected internal override void OnEnabled()
    {
        current = this;
        RefreshAll();
    }

    protected internal override void OnDisabled()
    {
        if (!ReferenceEquals(current, this)) return;
        current = null;
        RefreshAll();
    }

    internal static void Add(TouchControl control)
    {
        // Buttons come first, because the large area of a stick can overlap them.
        if (control is TouchButtonControl) Controls.Insert(0, control);
        else Controls.Add(control);
        control.IsPlaced = false;
        Refresh(control);
    }

    internal static void Remove(TouchControl control) => Controls.Remove(control);

    /// <summary>
    /// Assigns touches to controls and updates the touch device, each frame between polling the devices and updating the actions.
    /// </summary>
    internal static void ProcessAll()
    {
        var present = (Display.Width, Display.Height, Display.Orientation);
        if (present != screen)
        {
            screen = present;

            // The canvas is updated first, because a later change of its size would move the controls.
            if (Controls.Count > 0) Canvases.UpdateNow();
            foreach (var control in Controls) control.IsPlaced = false;
        }

        for (var i = 0; i < Controls.Count; i++)
            if (Controls[i] is { IsBuilt: true, IsPlaced: false } moved)
                Guard.Call(moved, static control => ((TouchControl)control).ConfigureControl());
        for (var i = 0; i < Touches.Count; i++) Process(Touches.Get(i));
        if (!AreWanted) return;
        Tick++;
        for (var i = 0; i < Controls.Count; i++)
            Guard.Call(Controls[i], static control => ((TouchControl)control).SubmitControlState(Tick, Time.UnscaledDelta));
    }

    private static void Process(Touch touch)
    {
        if (touch.Phase == TouchPhase.Began)
        {
            for (var i = 0; i < Controls.Count; i++) (Controls[i] as TouchStickControl)?.Forget(touch.Id);
            if (InterfaceInput.IsOverControl(touch.Position) || Offer(touch)) Touches.Take(touch.Id);
            return;
        }

        var isHeld = false;
        for (var i = 0; i < Controls.Count; i++)
        {
            if (Controls[i].CurrentTouch?.Id != touch.Id) continue;
            isHeld = true;
            if (touch.HasEnded) Tell(Controls[i], touch, static (control, ended) => control.TouchEnded(ended));
            else Tell(Controls[i], touch, static (control, moved) => control.TouchMoved(moved));
        }

        if (isHeld || touch.HasEnded || !AreWanted) return;
        for (var i = 0; i < Controls.Count; i++)
        {
            if (Controls[i] is not TouchStickControl { IsBuilt: true } stick || !stick.TakeBack(touch)) continue;
            Touches.Take(touch.Id);
            return;
        }
    }

    private static bool Offer(Touch touch)
    {
        if (!AreWanted) return false;
        for (var i = 0; i < Controls.Count; i++)
        {
            Tell(Controls[i], touch, static (control, begun) => control.TouchBegan(begun));
            if (Controls[i].CurrentTouch?.Id == touch.Id) return true;
        }

        return false;
    }

    /// <summary>Calls a method of a control. Exceptions are logged, so that a failing control doesn't affect the others.</summary>
    private static void Tell(TouchControl control, in Touch touch, Action<TouchControl, Touch> step)
    {
        try
        {
            step(control, touch);
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, control);
        }
    }

    private static void RefreshAll()
    {
        for (var i = 0; i < Controls.Count; i++) Refresh(Controls[i]);
    }

    /// <summary>Creates or removes the control's images, depending on whether touch controls are enabled.</summary>
    private static void Refresh(TouchControl control)
    {
        if (control.IsBuilt == AreWanted) return;
        control.IsBuilt = AreWanted;
        Guard.Call(control, AreWanted ? static c => Build((TouchControl)c) : static c => TearDown((TouchControl)c));
    }

    private static void Build(TouchControl control)
    {
        control.CreateControl();
        control.Show(true);
        control.ConfigureControl();
    }

    private static void TearDown(TouchControl control)
    {
        control.DestroyControl();
        control.Show(false);
    }

    private static void Reset()
    {
        Controls.Clear();
        current = null;
        screen = default;
        Tick = 0;
    }
}
