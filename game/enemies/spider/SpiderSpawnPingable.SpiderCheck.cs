using System.Collections.Generic;
using Engine;

public sealed partial class SpiderSpawnPingable
{
    /// <summary>The colliders of a template, and the layers with which they collide.</summary>
    private readonly struct SpiderCheck
    {
        private readonly Capsule[] capsules = [];
        private readonly int[] masks = [];

        public SpiderCheck(Spider? template)
        {
            if (!template.Exists()) return;
            var colliders = new List<CapsuleCollider>();
            template.GetAllInChildren(colliders, includeInactive: true);
            capsules = new Capsule[colliders.Count];
            masks = new int[colliders.Count];
            for (var i = 0; i < capsules.Length; i++)
            {
                var body = colliders[i];
                var offset = ReferenceEquals(body.Object, template.Object) ? default : body.Transform.LocalPosition;
                capsules[i] = new Capsule(body.Center + offset, body.Height, body.Radius);
                masks[i] = LayerUtility.LayerToMask(body.Object.Layer);
            }
        }

        public bool CheckCollision(Vector3 position)
        {
            for (var i = 0; i < capsules.Length; i++)
                if (capsules[i].CheckCapsule(position, masks[i])) return true;
            return false;
        }
    }
}
