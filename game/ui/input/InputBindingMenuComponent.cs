using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Persistence;

/// <summary>
/// A menu item that changes the binding of an action. After a click, the next button that the player presses becomes the new binding.
/// </summary>
public sealed partial class InputBindingMenuComponent : ConfigMenuComponent
{
    private const int ShownOfEachKind = 2;

    public string actionName = "";
    public Localization listeningText;
    public bool useOptions;
    public ListenOptions options = new();

    /// <summary>Rectangle at the position of the button icons. The rectangle's width is the distance between two icons.</summary>
    public RectTransform? buttonHintPosition;

    public bool growIconsLeft;

    /// <summary>Maximum width of all icons together. Wider ones are scaled down. 0 means no limit.</summary>
    public float hintRoom;

    /// <summary>Shown between the keys and the gamepad buttons.</summary>
    public SceneObject? dividerObject;

    private readonly List<SceneObject?> buttonHints = [];

    /// <summary>The bindings of the action before the change.</summary>
    private readonly List<InputBinding> before = [];

    private ValueStore<string>? configuration;
    private InputAction inputSet = null!;
    private Engine.InputAction? action;

    public bool Listening => action?.IsListening == true;

    public override bool IsInteractable
    {
        get => base.IsInteractable;
        set
        {
            // While this item waits for a button, it disables all others, but it must stay enabled itself.
            if (value || !Listening) base.IsInteractable = value;
        }
    }

    public override void OnButtonClick()
    {
        if (Listening || !IsInteractable) return;
        base.OnButtonClick();
        ListenForBinding(true);
    }

    public override void UpdateVisuals(bool instant)
    {
        base.UpdateVisuals(false);
        FreeHints();
        if (action is null || !buttonHintPosition.Exists()) return;
        AddHints(BindingSourceType.Key, BindingSourceType.Mouse);
        if (InputManager.HasGamePad)
        {
            if (dividerObject.Exists()) buttonHints.Add(ButtonHintUtility.CreateInstance(dividerObject));
            var before = buttonHints.Count;
            AddHints(BindingSourceType.Device);
            while (buttonHints.Count < before + ShownOfEachKind)
                buttonHints.Add(ButtonHintUtility.GetPlaceHolder(ButtonHintUtility.PlaceHolderStrategy.Dot));
        }

        PlaceHints(buttonHintPosition);
    }

    protected override void OnStart()
    {
        base.OnStart();
        configuration = Config as ValueStore<string>;
        inputSet = InputManager.GameAction;
        action = inputSet.Find(actionName);
        if (action is null)
        {
            Object.SetActive(false);
            return;
        }

        var listening = useOptions ? options.ToEngine() : new BindingListenOptions();
        // Disables the engine's limit for the number of bindings. This item applies its own limit, because keys and mouse buttons share the
        // same slots.
        listening.MaxAllowedBindingsPerType = 0;
        listening.OnBindingFound = HandleBindingFound;
        listening.OnBindingAdded = HandleBindingAdded;
        listening.OnBindingRejected = HandleBindingRejected;
        action.ListenOptions = listening;
        if (configuration is not null) configuration.OnValueChanged += HandleValueChanged;
        InputManager.BindingSourceTypeChanged += HandleBindingSourceType;
        InputManager.InputDeviceAttachmentStateChanged += HandleAttachment;
        UpdateVisuals(false);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (Listening) ListenForBinding(false);
    }

    protected override void OnDestroyed() => FreeHints();

    private void ListenForBinding(bool listen)
    {
        if (listen)
        {
            SetButtonTextInternal($"{LocalizationManager.Get(LOCALIZATION_text)} {LocalizationManager.Get(listeningText)}");
            action!.Listen();
        }
        else
        {
            SetButtonText();
            action!.StopListening();
        }

        RequestAllInteractable(!listen);
    }

    private bool HandleBindingFound(Engine.InputAction sender, InputBinding binding)
    {
        if (ReservedBindings.Contains(binding))
        {
            ListenForBinding(false);
            return false;
        }

        before.Clear();
        before.AddRange(action!.Bindings);
        return true;
    }

    private void HandleBindingAdded(Engine.InputAction sender, InputBinding binding)
    {
        ListenForBinding(false);
        MakeRoom(binding);
        Compensate(binding);
        BindingsChanged();
        UpdateVisuals(false);
    }

    /// <summary>
    /// Makes the new binding the first one. If all slots were taken, removes the first of the old bindings that is a default binding, or
    /// the last one if there is none.
    /// </summary>
    private void MakeRoom(InputBinding added)
    {
        var places = (int)options.MaxAllowedBindingsPerType;
        List<InputBinding> shown = [.. action!.Bindings.Where(binding => binding != added && IsOfOneKind(binding, added)).Take(places)];
        if (places > 0 && shown.Count == places) action.Remove(shown.Find(action.IsDefault) ?? shown[^1]);
        action.AddFirst(added);
    }

    /// <summary>
    /// If the new binding was the last key or gamepad button of another action, that action receives one of the previous bindings of this
    /// action instead.
    /// </summary>
    private void Compensate(InputBinding taken)
    {
        var rows = new List<InputBindingMenuComponent>();
        GetInParents<MenuContainer>(includeInactive: true)?.GetAllInChildren(rows, includeInactive: true);
        foreach (var row in rows)
        {
            if (row.action is not { } loser || ReferenceEquals(loser, action) || Has(loser, taken)) continue;
            var given = before.FindLast(binding => IsOfOneKind(binding, taken) && !Holds(binding))
                ?? before.Find(binding => IsOfOneKind(binding, taken) && binding != taken);
            if (given is null) continue;
            action!.Remove(given);
            loser.Add(given);
        }
    }

    private static bool Has(Engine.InputAction action, InputBinding kind)
    {
        foreach (var binding in action.Bindings)
            if (IsOfOneKind(binding, kind)) return true;
        return false;
    }

    /// <summary>
    /// Returns whether two bindings compete for the same slots of an action because they belong to the same type of input device. Keyboard
    /// and mouse count as one type.
    /// </summary>
    private static bool IsOfOneKind(InputBinding one, InputBinding other) =>
        one.SourceType == other.SourceType || (IsAtDesk(one) && IsAtDesk(other));

    private static bool IsAtDesk(InputBinding binding) => binding.SourceType is BindingSourceType.Key or BindingSourceType.Mouse;

    private void HandleBindingRejected(Engine.InputAction sender, InputBinding binding, BindingRejection rejection)
    {
        // If the player has pressed a button that is already bound to this action, he wants only this binding, so the action's other
        // bindings for the same device are removed. If the button belongs to another action, nothing changes.
        if (rejection != BindingRejection.None && Holds(binding))
            for (var i = action!.Bindings.Count - 1; i >= 0; i--)
                if (action.Bindings[i].SourceType == binding.SourceType && action.Bindings[i] != binding) action.Remove(action.Bindings[i]);
        BindingsChanged();
        UpdateVisuals(false);
        ListenForBinding(false);
    }

    private bool Holds(InputBinding binding)
    {
        foreach (var own in action!.Bindings)
            if (own == binding) return true;
        return false;
    }

    /// <summary>
    /// Saves all bindings as the value of the configuration option. If the option is reverted, the previous bindings are restored.
    /// </summary>
    private void BindingsChanged()
    {
        if (configuration is not null) configuration.Value = inputSet.Save();
    }

    private void AddHints(params ReadOnlySpan<BindingSourceType> sources)
    {
        var most = buttonHints.Count + ShownOfEachKind;
        foreach (var binding in action!.Bindings)
            if (buttonHints.Count < most && sources.Contains(binding.SourceType) && ButtonHintUtility.GetButtonHint(binding) is { } sign)
                buttonHints.Add(sign);
    }

    /// <summary>Places the icons in reading order, even if the row grows from the right.</summary>
    private void PlaceHints(RectTransform holder)
    {
        var fromRight = growIconsLeft != LocalizationManager.IsRightToLeftText;
        var usual = holder.Rect.width;
        var at = usual * -0.5f;
        for (var i = 0; i < buttonHints.Count; i++)
        {
            if (buttonHints[fromRight ? buttonHints.Count - 1 - i : i] is not { } sign) continue;
            sign.Transform.SetParent(holder, keepWorldPlacement: false);
            // Icons that contain key names need more space than other icons, and the divider needs less.
            var width = sign.Transform is RectTransform area ? area.Rect.width * area.LocalScale.x : usual;
            var place = width < usual * 0.5f ? usual * 0.4f : MathF.Max(width, usual);
            sign.Transform.LocalPosition += new Vector3((at + place * 0.5f) * (fromRight ? -1f : 1f), 0f, 0f);
            at += place;
        }

        var taken = at + usual * 0.5f;
        var scale = hintRoom > 0f && taken > hintRoom ? hintRoom / taken : 1f;
        holder.LocalScale = new Vector3(scale, scale, 1f);
    }

    private void FreeHints()
    {
        foreach (var sign in buttonHints)
            if (sign.Exists()) PoolManager.Free(sign);
        buttonHints.Clear();
    }

    private void HandleValueChanged(string bindings) => UpdateVisuals(false);
    private void HandleBindingSourceType(BindingSourceType type) => UpdateVisuals(false);
    private void HandleAttachment(InputDevice device, InputManager.DeviceAttachmentState state) => UpdateVisuals(false);
}
