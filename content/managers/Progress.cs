using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Cheats;

namespace Vimbrel.Content;

/// <summary>Creates the templates of the managers for inventory, fights and achievements.</summary>
internal static class Progress
{
    /// <summary>The game's achievements. Their IDs must never change, because saves refer to them.</summary>
    private static readonly Achievement
        Album = new() { ID = 183833600, name = "The whole album", progressSteps = 16 },
        Crowd = new() { ID = 183833601, name = "A crowd", notes = "Three foes hit by one held blow." },
        Stroke = new() { ID = 183833602, name = "Two at a stroke", notes = "Two foes beaten by one held blow." };

    public static void Add(Workshop workshop, BundlePlan managers)
    {
        var items = workshop.MappingOf(Items.Add(workshop));
        // The mapping of the bundle with the items is also stored as a resource, because the list of all bundles refers to it and is read
        // before any bundle is opened.
        workshop.Resources.Add("Managers/Items", items);
        managers.AddTemplate(nameof(InventoryManager), () => MakeBag(items));
        managers.AddTemplate(nameof(CombatManager), MakeCombat);
        managers.AddTemplate(nameof(EnemyHitManager), MakeHits);
        managers.AddTemplate(nameof(GasCloudManager), Gases.MakeManager);
        workshop.Resources.Add(CheatData.DATA_RESOURCE_PATH, DataAsset.Create<CheatData>());
        var defined = new AchivementCollection { allAchievements = [Album, Crowd, Stroke] };
        workshop.Resources.Add(Achievement.RESOURCE_PATH, new TextAsset(FieldJson.Write(defined)));
    }

    private static InventoryManager MakeBag(BundleMapping items)
    {
        var bag = new SceneObject(nameof(InventoryManager)).Add<InventoryManager>();
        bag.inventoryTemplatesBundle = [items];
        return bag;
    }

    /// <summary>
    /// Creates the manager for fights. Its vignette fades in within half a second when a fight begins, and out within two seconds when it
    /// ends.
    /// </summary>
    private static CombatManager MakeCombat()
    {
        var combat = new SceneObject(nameof(CombatManager)).Add<CombatManager>();
        var tween = combat.Object.Add<TInterpolator>();
        var rim = combat.Object.Add<ImageEffectInterpolatee>();
        (rim.imageEffect, rim.vignetteCombat) = (ImageEffectType.Vignette, true);
        tween.durationIn = 0.5f;
        tween.durationOut = 2f;
        tween.interpolateeBehaviours = [rim];
        combat.combatInterpolator = tween;
        return combat;
    }

    private static EnemyHitManager MakeHits()
    {
        var hits = new SceneObject(nameof(EnemyHitManager)).Add<EnemyHitManager>();
        (hits.achievementHeavyHit, hits.achievementHeavyKill) = (Advance(hits, Crowd), Advance(hits, Stroke));
        return hits;
    }

    private static AchievementPingable Advance(Component holder, Achievement achievement)
    {
        var step = new SceneObject(achievement.name).Add<AchievementPingable>();
        step.Transform.SetParent(holder.Transform, keepWorldPlacement: false);
        (step.achievementID, step.lastAchievementName) = (achievement.ID, achievement.name);
        return step;
    }
}
