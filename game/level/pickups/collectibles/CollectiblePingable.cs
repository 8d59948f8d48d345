using Engine;
using QuenbyCore.Identifiable;

/// <summary>
/// A picture in the level: one that can be found, or a copy on a wall that is visible only once the picture has been found.
/// </summary>
public sealed class CollectiblePingable : StatelessPingable
{
    public CollectibleType collectible;

    /// <summary>Whether the prompt shows the title of the picture.</summary>
    public bool autoSetTitle = true;

    /// <summary>Whether the hero can find the picture here. If false, this is a copy that appears once it has been found.</summary>
    public bool pickUpAble;

    public UseableRelay? usable;
    public Interactable? interactable;

    /// <summary>Whether this copy of the picture is shown while the level is being edited, even if the picture hasn't been found.</summary>
    public bool debugSetActive;

    private bool isActive;

    public bool IsActive
    {
        get => isActive;
        set
        {
            isActive = value;
            if (usable.Exists()) usable.IsActive = value;
            Object.SetActive(value);
        }
    }

    protected override void OnStart()
    {
        base.OnStart();
        debugSetActive = false;
        SetTitle();
        if (!pickUpAble && usable.Exists()) usable.IsActive = false;
        SaveManager.OnPostLoad += Refresh;
        CollectibleManager.OnCollectiblesLoaded += Refresh;
        CollectibleManager.OnCollectiblesChanged += HandleFound;
    }

    protected override void OnDestroyed()
    {
        SaveManager.OnPostLoad -= Refresh;
        CollectibleManager.OnCollectiblesLoaded -= Refresh;
        CollectibleManager.OnCollectiblesChanged -= HandleFound;
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.None) SetCollectible();
        else IngameUIManager.CollectibleUI?.ShowLargeUI(parameter.boolParameter, CollectibleManager.GetCollectible(collectible));
    }

    public void SetCollectible() => CollectibleManager.AddCollectible(collectible);

    private void HandleFound(Collectible? found, bool isFound) => Refresh();

    private void Refresh()
    {
        if (!pickUpAble) IsActive = debugSetActive || CollectibleManager.HasCollectible(collectible);
    }

    private void SetTitle()
    {
        if (!autoSetTitle) return;
        if (!interactable.Exists()) interactable = GetInChildren<Interactable>(includeInactive: true);
        if (interactable is not null && CollectibleManager.GetCollectible(collectible) is { } known)
            interactable.LOCALIZATION_title = known.LOCALIZATION_title;
    }
}
