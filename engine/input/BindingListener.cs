/*
 * Turns the next control pressed by the player into a binding of the action stored in Current.
 * Each frame, Listen lets FindPressed look through keys, mouse and controllers in this order and
 * passes the first hit to Offer. Offer asks the callbacks and Judge whether the binding is
 * acceptable, lets MakeRoom enforce the limits and then adds it. A found press is marked as taken
 * before that decision, so it stays used up even if the binding is rejected.
 */
using System;

namespace Engine;

/// <summary>Waits for the player to press a control, and binds it to the action that is listening.</summary>
internal static class BindingListener
{
    private static InputAction? current;
    private static int since;

    /// <summary>
    /// The frame number needs no reset, because Listen checks for null first and the setter renews
    /// it.
    /// </summary>
    static BindingListener() => CleanStart.Register(static () => current = null);

    public static InputAction? Current
    {
        get => current;
        set
        {
            current = value;
            // Assigning the same action again also renews the frame number, so Listen skips that
            // frame too.
            since = Time.FrameCount;
        }
    }

    /// <summary>
    /// Checks for a newly pressed control. Called each frame before the action sets are updated, so that the press doesn't trigger an
    /// action.
    /// </summary>
    public static void Listen()
    {
        // Skips the frame in which listening began, because the click that started it is still being reported.
        if (current is null || since == Time.FrameCount) return;
        if (FindPressed(current.ListenOptions) is { } pressed) Offer(current, pressed);
    }

    private static void Offer(InputAction action, InputBinding binding)
    {
        var options = action.ListenOptions;
        try
        {
            // Runs before Judge, so bindings that the callback removes no longer count as
            // conflicts. Returning false ends the attempt without a call of OnBindingRejected; a
            // missing callback counts as consent.
            if (options.OnBindingFound?.Invoke(action, binding) == false) return;
            var rejection = Judge(action, binding, options);
            if (rejection != BindingRejection.None)
            {
                options.OnBindingRejected?.Invoke(action, binding, rejection);
                return;
            }

            // Reached only after Judge has accepted the binding. A control that another action
            // uses therefore gets here only if duplicates are allowed or the listening action
            // already has it.
            if (options.UnsetDuplicateBindingsOnSet)
                foreach (var other in action.Set.Actions)
                    if (!ReferenceEquals(other, action)) other.GiveUp(binding);
            MakeRoom(action, binding, options);
            action.Add(binding);
            options.OnBindingAdded?.Invoke(action, binding);
        }
        catch (Exception error)
        {
            // An exception from a callback is logged and doesn't interrupt the frame. If
            // OnBindingAdded throws, the binding has already been added.
            EngineLog.Exception(error);
        }
    }

    private static BindingRejection Judge(InputAction action, InputBinding binding, BindingListenOptions options)
    {
        // The action's own bindings are checked first. Pressing a control that it already has is
        // accepted or rejected here, without a look at the other actions.
        foreach (var own in action.Bindings)
            if (own == binding) return options.RejectRedundantBindings ? BindingRejection.AlreadyOnAction : BindingRejection.None;
        if (options.AllowDuplicateBindingsPerSet) return BindingRejection.None;
        foreach (var other in action.Set.Actions)
        {
            if (ReferenceEquals(other, action)) continue;
            // Taking the new binding out of the existing one changes it only if they overlap, so
            // the two don't have to be equal to conflict.
            foreach (var taken in other.Bindings)
                if (taken.Without(binding) != taken) return BindingRejection.AlreadyInSet;
        }

        return BindingRejection.None;
    }

    /// <summary>Removes the oldest bindings if the new one would exceed the limits.</summary>
    private static void MakeRoom(InputAction action, InputBinding binding, BindingListenOptions options)
    {
        // Removes an equal binding first, so that it doesn't count against the limits. With a
        // limit of 2 and bindings A and B, pressing B again leaves only A here, and A is kept.
        action.Remove(binding);
        // Stops one below the limit to leave a place for the new binding: with a limit of 2 and 2
        // bindings, one goes. This limit comes first, because its removals also lower the total
        // checked below.
        if (options.MaxAllowedBindingsPerType > 0)
            while (CountOf(action, binding.SourceType) >= options.MaxAllowedBindingsPerType)
                action.Remove(OldestOf(action, binding.SourceType));
        if (options.MaxAllowedBindings > 0)
            while (action.Bindings.Count >= options.MaxAllowedBindings) action.Remove(action.Bindings[0]);
    }

    private static int CountOf(InputAction action, BindingSourceType type)
    {
        var count = 0;
        foreach (var binding in action.Bindings)
            if (binding.SourceType == type) count++;
        return count;
    }

    private static InputBinding OldestOf(InputAction action, BindingSourceType type)
    {
        foreach (var binding in action.Bindings)
            if (binding.SourceType == type) return binding;
        // Can't be reached from MakeRoom, which calls this only while the count for the type is at
        // least 1.
        throw new InvalidOperationException($"The input action {action.Name} has no binding of the type {type}.");
    }

    private static InputBinding? FindPressed(BindingListenOptions options)
    {
        if (options.IncludeKeys && FindKey(options) is { } key)
        {
            Keyboard.Take(key);
            return new KeyBinding(key);
        }

        if (FindMouse(options) is { } control)
        {
            Mouse.Controls.Take((int)control);
            return new MouseBinding(control);
        }

        foreach (var device in InputDevices.All)
        {
            if (device.Class != DeviceClass.Controller
                || !(device.IsKnown ? options.IncludeControllers : options.IncludeUnknownControllers))
                continue;
            if (FindControl(device, options) is not { } pressed) continue;
            // Some gamepads report each press through two devices, so all presses are marked as used.
            foreach (var other in InputDevices.All) other.TakePresses();
            return device.IsKnown ? new DeviceBinding(pressed) : new UnknownDeviceBinding(pressed);
        }

        return null;
    }

    private static Key? FindKey(BindingListenOptions options)
    {
        // Relies on the numeric order of Key: starting at Escape leaves out the modifier keys,
        // which come before it. If several keys go down in one frame, the lowest value wins.
        for (var key = options.IncludeModifiersAsFirstClassKeys ? Key.LeftShift : Key.Escape; key <= Key.Menu; key++)
            if (Keyboard.WentDown(key)) return key;
        return null;
    }

    private static MouseControl? FindMouse(BindingListenOptions options)
    {
        // A touch also counts as the left mouse button, but must not be bound as such.
        if (Touches.Count > 0) return null;
        for (var control = MouseControl.LeftButton; control <= MouseControl.Button9; control++)
        {
            // The wheel directions lie within the range of the loop, so the option that applies is
            // chosen for each control.
            var isWheel = control is MouseControl.PositiveScrollWheel or MouseControl.NegativeScrollWheel;
            if ((isWheel ? options.IncludeMouseScrollWheel : options.IncludeMouseButtons) && Mouse.WentDown(control)) return control;
        }

        return null;
    }

    private static DeviceControl? FindControl(InputDevice device, BindingListenOptions options)
    {
        // The restriction to standard controls applies only to known devices; unknown ones are
        // searched up to Button19 in either case.
        var last = options.IncludeNonStandardControls || !device.IsKnown ? DeviceControl.Button19 : DeviceControl.Action4;
        // Command is passed over whatever the options say, so listening can't bind it.
        for (var control = DeviceControl.LeftStickUp; control <= last; control++)
            if (control != DeviceControl.Command && device.WentDown(control)) return control;
        return null;
    }
}
