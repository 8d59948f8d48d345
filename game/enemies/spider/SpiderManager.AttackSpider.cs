using System;
using Engine;
using QuenbyCore.Utility;

public sealed partial class SpiderManager
{
    /// <summary>Rates how well a spider is positioned for an attack.</summary>
    public readonly struct AttackSpider
    {
        private readonly Spider spider;

        /// <summary>Direction of the spider from the hero: 1 straight in front of him, -1 straight behind him.</summary>
        private readonly float incident;

        private readonly float distance;

        public AttackSpider(Spider spider, Vector2 heroForward, Vector2 hero)
        {
            var way = spider.Position.xz() - hero;
            this.spider = spider;
            distance = way.Length;
            incident = Vector2.Dot(heroForward, way.Normalized);
        }

        /// <summary>
        /// Rating of the spider's direction as seen from the hero: best next to him and slightly behind him, and 0 straight in front of
        /// him.
        /// </summary>
        public float IncidentWeight => incident switch
        {
            < -0.25f => 0.5f + 0.5f * Math.Clamp((incident + 1f) / 0.75f, 0f, 1f),
            < 0.25f => 1f - 0.5f * Math.Clamp((incident + 0.25f) * 2f, 0f, 1f),
            _ => 0.5f - 0.5f * Math.Clamp((incident - 0.25f) / 0.75f, 0f, 1f),
        };

        /// <summary>Rating of the distance: best at three quarters of the spider's range.</summary>
        public float DistanceWeight => 1f / (MathF.Abs(0.75f * spider.attackDistance - distance) + 1f);

        public float AttackWeight => (3f * IncidentWeight + 2f * DistanceWeight) / 5f;

        public bool CanAttack => spider.CanAttack
            && distance <= MathF.Max(0.8f * spider.attackDistance, spider.attackDistance - 1f)
            && NavMeshUtility.CanReach(spider.Position, PlayerManager.Position, Navigation.AllAreas);
    }
}
