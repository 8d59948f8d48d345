/*
 * Prepares two sets of colours for a control and its menu text, and applies one of them whenever
 * the type of input changes. OnCreated takes the existing colours as the set for other devices and
 * derives the touch set from them. Apply then writes the suitable set to both components, either
 * of which may be missing.
 */
using System;
using Engine;

/// <summary>Switches a control between two sets of colours: one for touch and one for all other input devices.</summary>
public sealed class SelectableColorBlockSwitcher : Component
{
    /// <summary>Replaces all five colours of the control for touch, unless it is fully transparent black.</summary>
    public Color touchColorOverride;

    private ControlColors touchControlColorBlock;
    private ControlColors controllerColorBlock;
    private TextColorBlock touchTextColorBlock;
    private TextColorBlock controllerTextColorBlock;
    private MenuComponent? menuComponent;
    private Selectable? selectable;

    /// <summary>
    /// The colours must be read before the first Apply, which overwrites them on the components.
    /// Later reads could return the touch set.
    /// </summary>
    protected override void OnCreated()
    {
        (selectable, menuComponent) = (Get<Selectable>(), Get<MenuComponent>());
        if (selectable is not null)
        {
            var own = controllerColorBlock = selectable.Colors;
            (own.pressed, own.selected) = (own.selected, own.pressed);
            if (touchColorOverride != default)
                own.normal = own.highlighted = own.pressed = own.selected = own.disabled = touchColorOverride;
            touchControlColorBlock = own;
        }

        if (menuComponent is { } item)
        {
            controllerTextColorBlock = new TextColorBlock
            {
                highlighted = item.HighlightedTextColor, deselected = item.DeselectedTextColor, disabled = item.DisabledColor
            };
            // Deselected text gets the highlighted colour for touch, so it looks the same whether
            // or not the item is selected. The copy made by "with" leaves the other set unchanged.
            touchTextColorBlock = controllerTextColorBlock with { deselected = item.HighlightedTextColor };
        }

        InputManager.BindingSourceTypeChanged += Apply;
        // The event only reports later changes, so the current input type has to be applied here.
        Apply(InputManager.LastBindingSourceType);
    }

    private void Apply(BindingSourceType type)
    {
        var isTouch = type == BindingSourceType.Touch;
        (isTouch ? touchTextColorBlock : controllerTextColorBlock).Apply(menuComponent);
        if (selectable.Exists()) selectable.Colors = isTouch ? touchControlColorBlock : controllerColorBlock;
    }

    [Serializable]
    public record struct TextColorBlock
    {
        public Color highlighted;
        public Color deselected;
        public Color disabled;

        public readonly void Apply(MenuComponent? item)
        {
            if (!item.Exists()) return;
            (item.HighlightedTextColor, item.DeselectedTextColor, item.DisabledColor) = (highlighted, deselected, disabled);
            // The new colours are stored in any case, but the visible text is refreshed only if
            // the item is active and enabled.
            if (item.IsActiveAndEnabled) item.RefreshTextHighlight();
        }
    }
}
