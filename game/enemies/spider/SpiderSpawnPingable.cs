using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>
/// Spawns spiders around its position when pinged. A ping with a number adds spiders; other pings make them escape, return or die. All
/// spawners with the same parent form an encounter, which ends when all their spiders are gone.
/// </summary>
public sealed partial class SpiderSpawnPingable : PingableStateBehaviour
{
    /// <summary>
    /// Number of places that are tried for a spider in each frame. With few tries, spiders that are still leaving could occupy all of them.
    /// Those that return with the hero would then come later, and a level that adds spiders while few are fighting would add too many.
    /// </summary>
    private const int SpawnTries = 20;

    public float radius;

    /// <summary>The object that killed spiders fly away from. If null, this is the hero.</summary>
    public Transform? spiderDieFlyAwayFrom;

    /// <summary>The templates, which are used in turn.</summary>
    public Spider[] spiderTemplates = [];

    /// <summary>The permitted ground; empty for any ground.</summary>
    public ColliderArray restrictToColliders = new();

    public BehaviourTriggerCollection onSpiderDeath = new("On Spider Death");
    public BehaviourTriggerCollection encounterEndTargets = new("On Encounter End");

    private readonly List<ActiveSpider> activeSpiders = [];
    private readonly List<ActiveSpider> orbStateSpiders = [];
    private SpiderSpawnPingable[] connectedSpiderSpawners = [];
    private SpiderCheck[] spiderChecks = [];
    private int? spiderRetreatCount;
    private int spiderSpawnCount;
    private int nextIndex;
    private bool hasSpiderDied;
    private bool hasAllSpidersDied;

    public override IEnumerable<IActivationNode> Receivers => encounterEndTargets.Receivers;

    /// <summary>Number of fighting spiders; <see cref="SpiderSpawnCount"/> is the number still to be spawned.</summary>
    public int ActiveSpiderCount => activeSpiders.Count;
    public int SpiderSpawnCount => spiderSpawnCount;

    protected override void OnCreated()
    {
        base.OnCreated();
        spiderChecks = Array.ConvertAll(spiderTemplates, static template => new SpiderCheck(template));
        if (Transform.Parent is not { } parent) return;
        var connected = new List<SpiderSpawnPingable>();
        parent.GetAllInChildren(connected);
        connectedSpiderSpawners = [.. connected];
    }

    protected override void OnStart()
    {
        base.OnStart();
        foreach (var template in spiderTemplates) PoolManager.PreAllocate(template, 1);
        ActivatableManager.RegisterSender(this);
    }

    protected override void OnFrame()
    {
        while (spiderSpawnCount > 0 && TrySpawnSpider(nextIndex))
        {
            spiderSpawnCount--;
            nextIndex = (nextIndex + 1) % spiderTemplates.Length;
        }
    }

    public override void Ping(ErrorLessStateBehaviour? sender, PingParameter parameter, float animationDelay, int index)
    {
        if (parameter.parameterType is PingParameterType.None or PingParameterType.Bool or PingParameterType.Int or PingParameterType.Reset)
            base.Ping(sender, parameter, animationDelay, index);
        else LogWrongTypeError(parameter);
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.None:
                LetEscape();
                break;
            case PingParameterType.Bool when parameter.boolParameter:
                // Spiders that are still leaving since an earlier retreat aren't counted. Otherwise, a hero who crosses the border
                // several times in quick succession would face more and more of them.
                var count = activeSpiders.Count(static active => !active.Spider.IsLeaving) + Math.Max(spiderSpawnCount, 0);
                if (count == 0 || spiderRetreatCount is not null) break;
                spiderRetreatCount = count;
                LetEscape();
                break;
            case PingParameterType.Bool:
                spiderSpawnCount += spiderRetreatCount ?? 0;
                spiderRetreatCount = null;
                break;
            case PingParameterType.Int:
                spiderSpawnCount += parameter.intParameter;
                break;
            case PingParameterType.Reset:
                var awayFrom = spiderDieFlyAwayFrom.OrNull() ?? PlayerManager.Transform ?? Transform;
                for (var i = activeSpiders.Count - 1; i >= 0; i--) activeSpiders[i].Spider.FlyToDeath(awayFrom);
                break;
            default:
                LogWrongTypeError(parameter);
                break;
        }
    }

    public override void Propagate()
    {
        encounterEndTargets.Propagate(this, hasAllSpidersDied, 0f);
        onSpiderDeath.Propagate(this, hasSpiderDied, 0f);
    }

    private void LetEscape()
    {
        spiderSpawnCount = Math.Min(spiderSpawnCount, 0);
        foreach (var active in activeSpiders)
        {
            active.Spider.Escape();
            SpiderManager.Instance.DeactivateSpider(active.Spider, CombatExitType.Escape);
        }
    }

    /// <summary>Spawns a spider at a free position. Returns false if none was found this time.</summary>
    private bool TrySpawnSpider(int index)
    {
        if (index >= spiderTemplates.Length || !spiderTemplates[index].Exists()) return false;
        var template = spiderTemplates[index];
        template.spiderMovement.Initialize();
        var mask = LayerUtility.LayerToMask(template.collider.agentCollider.Object.Layer);
        for (var i = 0; i < SpawnTries; i++)
        {
            var offset = SharedRandom.InsideUnitCircle * radius;
            if (!NavMeshManager.GetGroundedPosition(Transform.Position + new Vector3(offset.x, 1f, offset.y), out var ground)) continue;
            // The search starts above the ground, because the navmesh may lie slightly below it.
            if (!template.spiderMovement.GetNavMeshGroundedPosition(ground, mask, restrictToColliders.colliders, out var place)) continue;
            if (spiderChecks[index].CheckCollision(place + Vector3.Up * 0.01f)) continue;
            if (TakeSpider(index, place) is not { } spider) return false;
            spider.Object.Name = $"Spider {Object.Name}";
            activeSpiders.Add(new ActiveSpider(index, spider));
            spider.OnStateChanged += HandleStateChanged;
            spider.Activate();
            return true;
        }

        return false;
    }

    private Spider? TakeSpider(int index, Vector3 position)
    {
        if (index >= spiderTemplates.Length || PoolManager.Allocate(spiderTemplates[index], position) is not { } spider) return null;
        spider.spiderMovement.RestrictToColliders = restrictToColliders.colliders;
        return spider;
    }

    private void HandleStateChanged(Spider spider, SpiderState state)
    {
        if (state is not (SpiderState.Orb or SpiderState.Despawned)) return;
        if (state == SpiderState.Orb)
        {
            if (Remove(activeSpiders, spider) is { } beaten) orbStateSpiders.Add(beaten);
        }
        else
        {
            spider.OnStateChanged -= HandleStateChanged;
            Remove(orbStateSpiders, spider);
            Remove(activeSpiders, spider);
            hasSpiderDied = true;
            onSpiderDeath.Invoke(this, true, 0f);
        }

        if (activeSpiders.Count > 0) return;
        foreach (var spawner in connectedSpiderSpawners)
            if (spawner.Exists()) spawner.CheckEncounterEnd();
    }

    /// <summary>
    /// Reports the end of the encounter if none of its spawners has spiders left. Only the first spawner of the encounter does this. If a
    /// spider disappears later, the end is reported again.
    /// </summary>
    private void CheckEncounterEnd()
    {
        if (connectedSpiderSpawners.Length == 0 || !ReferenceEquals(connectedSpiderSpawners[0], this)) return;
        foreach (var spawner in connectedSpiderSpawners)
            if (spawner.Exists() && spawner.activeSpiders.Count > 0) return;
        hasAllSpidersDied = true;
        encounterEndTargets.Invoke(this, true, 0f);
    }

    private static ActiveSpider? Remove(List<ActiveSpider> list, Spider spider)
    {
        var index = list.FindIndex(active => ReferenceEquals(active.Spider, spider));
        if (index < 0) return null;
        var removed = list[index];
        list.RemoveAt(index);
        return removed;
    }
}
