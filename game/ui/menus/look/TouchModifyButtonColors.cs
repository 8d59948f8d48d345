/*
 * Captures a control's colours on creation, derives a touch variant, and swaps the two sets when
 * the input source type changes. The selectable and the menu item are each optional.
 */
using Engine;

namespace Menu;

/// <summary>Keeps a control's normal colours on touch screens, where it isn't selected before a tap.</summary>
public sealed class TouchModifyButtonColors : Component
{
    public BindingSourceType touchType = BindingSourceType.Touch;

    private ControlColors originalColors;
    private ControlColors modifiedColors;
    private Color idleTextColor;
    private Color modifiedIdleTextColor;
    private Selectable? button;
    private MenuComponent? menuComponent;

    protected override void OnCreated()
    {
        (button, menuComponent) = (Get<Selectable>(), Get<MenuComponent>());
        if (button is not null)
        {
            originalColors = modifiedColors = button.Colors;
            // On touch, these three states look like the normal one; other fields of the set keep
            // their captured values.
            modifiedColors.highlighted = modifiedColors.pressed = modifiedColors.selected = modifiedColors.normal;
        }

        // The touch variant gives deselected text the highlighted colour, so selection no longer
        // changes it.
        if (menuComponent is not null)
            (idleTextColor, modifiedIdleTextColor) = (menuComponent.DeselectedTextColor, menuComponent.HighlightedTextColor);
        InputManager.BindingSourceTypeChanged += Apply;
        // Subscribing only covers later changes, so the current type is applied once here, after
        // the colours are captured.
        Apply(InputManager.LastBindingSourceType);
    }

    private void Apply(BindingSourceType type)
    {
        if (button.Exists()) button.Colors = type == touchType ? modifiedColors : originalColors;
        if (!menuComponent.Exists()) return;
        menuComponent.DeselectedTextColor = type == touchType ? modifiedIdleTextColor : idleTextColor;
        menuComponent.RefreshTextHighlight();
    }
}
