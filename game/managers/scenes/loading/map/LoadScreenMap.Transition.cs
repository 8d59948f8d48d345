/*
 * Holds the state of one route: its two ends, the drawn path, the images and the progress of the
 * marker. The map first chooses the direction and whether the route is frozen, then calls SetUp,
 * which puts everything in its starting state. AdvanceT then runs each frame while the map waits
 * for the player or fades out. Position 0 is the end with pointAImage and 1 the end with
 * pointBImage, so a reversed route runs from 1 to 0.
 */
using System;
using Engine;
using QuenbyCore.Utility;

public partial class LoadScreenMap
{
    /// <summary>A route between two points on the map.</summary>
    [Serializable]
    public class Transition
    {
        public SceneInformation pointA;
        public SceneInformation pointB;
        public UIBezierTrailRenderer? path;

        // The image of the route's first point. The fields "bridgeImage" and "pointBImage" contain the images of the connection and of the
        // second point.
        public CanvasGroup? pointAImage;
        public CanvasGroup? bridgeImage;
        public CanvasGroup? pointBImage;

        /// <summary>Whether the hero is already at the destination, so that no route and no movement is shown.</summary>
        public bool freezeEverything;

        public bool standingStill;

        private LoadScreenPlayerIndicator? indicator;
        private bool reversed;
        private float moveT;
        private float moveTargetT;

        public CanvasGroup? OriginImage => reversed ? pointBImage : pointAImage;
        public CanvasGroup? DestinationImage => reversed ? pointAImage : pointBImage;
        public CanvasGroup? BridgeImage => bridgeImage;
        public bool Reversed => reversed;

        public virtual bool Contains(SceneEntryPoint? entryPoint) => pointA.Contains(entryPoint) || pointB.Contains(entryPoint);
        public virtual bool Contains(SceneIdentifier? scene) => pointA.Contains(scene) || pointB.Contains(scene);
        public virtual bool Contains(World? world) => pointA.Contains(world) || pointB.Contains(world);
        public virtual bool Contains(SceneInformation point) => pointA.HasSimilarities(point) || pointB.HasSimilarities(point);

        /// <summary>
        /// If a is default, it matches nothing and b alone decides. With only scenes set, pointA as
        /// W02_L01 and pointB as W02_L02, a trip from W02_L02 to W02_L01 gives true.
        /// </summary>
        public virtual void SetDirection(SceneInformation a, SceneInformation b) =>
            reversed = b.HasSimilarities(pointA) || a.HasSimilarities(pointB);

        /// <summary>Reverses the route if necessary, so that it leads to the given point.</summary>
        public void SetForward(SceneInformation point)
        {
            if (!Contains(point)) return;
            reversed = pointA.HasSimilarities(point);
            // Only the points change places. The path and the images keep their order, so reversed
            // must stay set for them.
            if (reversed) (pointA, pointB) = (pointB, pointA);
        }

        public void SetUp(LoadScreenPlayerIndicator? indicator, bool hidePath)
        {
            this.indicator = indicator;
            (moveT, moveTargetT) = reversed ? (1f, 0f) : (0f, 1f);
            if (path.Exists())
            {
                path.Reversed = reversed;
                path.Initialize(hidePath || freezeEverything);
            }

            if (indicator.Exists())
            {
                // The path and instantMove must be set before T, because setting T places the
                // marker at once and reads both. An instantMove that is already true is kept.
                indicator.BezierRenderer = path;
                indicator.instantMove |= freezeEverything || standingStill;
                indicator.T = moveT;
            }

            // AdvanceT doesn't fade the images of a frozen route, so its destination must be fully
            // visible from here on.
            Show(OriginImage, !freezeEverything);
            Show(DestinationImage, freezeEverything);
            Show(bridgeImage, !freezeEverything);
        }

        public void AdvanceT()
        {
            if (freezeEverything || !indicator.Exists()) return;
            // Progress is even and in real time, 0.625 per second at a moveDuration of 1.6. The
            // curve shapes only the marker's position, not the fading of the images.
            moveT = MathUtility.MoveTowards(moveT, moveTargetT, indicator.MoveSpeed, Time.UnscaledDelta);
            indicator.T = indicator.moveInterpolation.Get(moveT);
            FadeImages();
        }

        public void FadeImages()
        {
            // This holds for both directions: on a reversed route moveT falls from 1 to 0, so
            // pointBImage fades out as the origin. At 0.25, the alphas are 0.75 and 0.25.
            if (pointAImage.Exists()) pointAImage.Alpha = 1f - moveT;
            if (pointBImage.Exists()) pointBImage.Alpha = moveT;
        }

        public void SetIndicatorAlpha(float alpha)
        {
            if (indicator.Exists()) indicator.Alpha = alpha;
        }

        private static void Show(CanvasGroup? picture, bool isShown)
        {
            if (picture.Exists()) picture.Alpha = isShown ? 1f : 0f;
        }
    }
}
