/*
 * Shows a copy of an inventory template in the level and turns it into an inventory entry when the
 * hero uses it. The start routine creates the copy as a child and then applies CanBeUsed to it.
 * Using the item adds its type to the inventory and clears CanBeUsed, whose setter hides the copy
 * and switches off the cached colliders, renderers, projectors and blob shadows.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Engine;

/// <summary>An item that the hero can take. It looks the same as in his inventory.</summary>
public sealed class WorldItem : UseableRelay
{
    public InventoryItemType itemType;

    private readonly List<Collider> cachedColliders = [];
    private readonly List<Renderer> cachedRenderers = [];
    private readonly List<BlobShadowCreator> blobshadowCreators = [];
    private readonly List<Projector> cachedProjectors = [];
    private SceneObject? inventoryItem;

    /// <summary>Whether the item is still there. False hides it and disables its colliders.</summary>
    public override bool CanBeUsed
    {
        get => canBeUsed;
        set
        {
            if (canBeUsed == value) return;
            canBeUsed = value;
            SetActive(value);
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The lists are filled before the start routine adds the copy, so they hold only the
        // object's own parts, and SetActive must switch the copy separately.
        GetAllInChildren(cachedColliders, includeInactive: true);
        GetAllInChildren(cachedRenderers, includeInactive: true);
        GetAllInChildren(blobshadowCreators, includeInactive: true);
        GetAllInChildren(cachedProjectors, includeInactive: true);
    }

    protected override IEnumerator OnStartRoutine()
    {
        if (InventoryManager.Instance?.GetInventoryItemTemplate(itemType) is { } template)
            inventoryItem = template.Object.Copy(Transform.Position, Transform.Rotation, Transform);
        else this.Error("The item {0} can't be shown, because the template ITEM_{0} is missing.", itemType);
        yield return Wait.FrameEnd;
        // The setter skips unchanged values and can't reach the copy before it exists, so the
        // current state is applied here.
        SetActive(CanBeUsed);
    }

    public override void SetBeingUsed(bool beingUsed, Action? breakCallback)
    {
        base.SetBeingUsed(beingUsed, breakCallback);
        // Without an inventory the item stays usable, so it isn't lost.
        if (!beingUsed || InventoryManager.Instance is not { } inventory) return;
        inventory.AddInventoryItem(itemType, silent: false);
        CanBeUsed = false;
    }

    public void SetActive(bool active)
    {
        if (inventoryItem.Exists()) inventoryItem.SetActive(active);
        SetCollidersEnabled(active);
        SetRenderersEnabled(active);
    }

    public void SetCollidersEnabled(bool enabled)
    {
        // Cached parts may have been destroyed since OnCreated, so each one is checked.
        foreach (var collider in cachedColliders)
            if (collider.Exists()) collider.Enabled = enabled;
    }

    public void SetRenderersEnabled(bool enabled)
    {
        foreach (var renderer in cachedRenderers)
            if (renderer.Exists()) renderer.Enabled = enabled;
        foreach (var projector in cachedProjectors)
            if (projector.Exists()) projector.Enabled = enabled;
        foreach (var creator in blobshadowCreators)
        {
            if (!creator.Exists()) continue;
            creator.Initialize();
            if (creator.CurrentBlobShadow.Exists()) creator.CurrentBlobShadow.Visible = enabled;
        }
    }
}
