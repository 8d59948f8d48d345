using Engine;

/// <summary>Moves the objective next to the pause menu or above the inventory while one of them is open.</summary>
public sealed class ObjectiveUIPlacement : Component
{
    public Vector2 ingameAnchor = new(0.5f, 1f);
    public Vector2 menuAnchor = new(0.5f, 1f);
    public Vector2 inventoryAnchor = new(0.5f, 1f);

    /// <summary>Speed at which the objective moves to another position, in screen sizes per second.</summary>
    public float speed = 5f;

    private ObjectiveUI? objectiveUI;
    private RectTransform rectTransform = null!;
    private Vector2 target;

    protected override void OnStart()
    {
        objectiveUI = GetInChildren<ObjectiveUI>(includeInactive: true);
        rectTransform = (RectTransform)Transform;
        target = ingameAnchor;
        Place(target);
        if (IngameUIManager.PauseMenu is { } menu) menu.OnActivation += HandleMenu;
        if (PlayerManager.PlayerManagerAndPlayerExists && PlayerManager.Inventory is { } inventory)
            inventory.InventoryChanged += HandleInventory;
    }

    protected override void OnFrame()
    {
        // The objective doesn't move while it fades out.
        if (objectiveUI?.interpolation is not { } fade || fade.State == TInterpolatorState.MovingBackwards) return;
        var at = rectTransform.AnchorMin;
        if (at == target) return;
        var way = target - at;
        var step = speed * Time.UnscaledDelta;
        Place(fade.T < 0.1f || way.Length <= step ? target : at + way / way.Length * step);
    }

    private void Place(Vector2 at) => rectTransform.AnchorMin = rectTransform.AnchorMax = at;
    private void HandleMenu(bool active) => target = active ? menuAnchor : ingameAnchor;

    private void HandleInventory(InventoryUpdateState state)
    {
        if (state != InventoryUpdateState.Updated) target = state == InventoryUpdateState.Opened ? inventoryAnchor : ingameAnchor;
    }
}
