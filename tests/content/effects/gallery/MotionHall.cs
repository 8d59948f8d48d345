/*
 * Fills stands for effects that run without being pinged or switched. Many follow another
 * transform, so their stands add a circling or turning point as the source of the movement, while
 * others only need speeds or a curve. The components read these points through the fields set
 * here, and all of it is built below an inactive root before the hall opens.
 */
using Engine;

namespace Vimbrel.Content.Tests;

/// <summary>The part of the effect gallery with objects that move by themselves.</summary>
internal static class MotionHall
{
    public static void Furnish(Hall hall)
    {
        hall.Stand(nameof(Rotater), static root =>
            root.Star(new Vector3(0f, 1f, 0f), 0.8f, Things.Red).Add<Rotater>().rotate = new Vector3(0f, 0f, 2f));
        hall.Stand(nameof(RotateSine), static root =>
        {
            // The bar and its target are separate children of the root, so the bar's turning does
            // not carry the target along.
            var swing = root.Box(new Vector3(0f, 0.2f, 0f), new Vector3(0.2f, 1.6f, 0.2f), Things.Blue).Add<RotateSine>();
            (swing.rotateTarget, swing.speed) = (root.Point(default), 4f);
            swing.rotateTarget.LocalRotation = Quaternion.Euler(0f, 0f, 40f);
        });
        hall.Stand(nameof(MoveSine), static root =>
        {
            var bob = root.Star(new Vector3(0f, 0.6f, 0f), 0.5f, Things.Gold).Add<MoveSine>();
            (bob.moveAmount, bob.speed) = (new Vector3(0f, 0.9f, 0f), 4f);
        });
        hall.Stand(nameof(ScaleMultiplyCurve), static root =>
        {
            var pulse = root.Star(new Vector3(0f, 0.9f, 0f), 0.5f, Things.Red).Add<ScaleMultiplyCurve>();
            // The first and last keys are both 0.6, so the loop closes without a jump. With a
            // length of 0.8 s, a time of 1.0 s reads the same value as 0.2 s.
            pulse.curve = new Curve(new CurveKey(0f, 0.6f), new CurveKey(0.4f, 1.5f), new CurveKey(0.8f, 0.6f));
            pulse.curve.wrapAfter = CurveWrap.Loop;
        });
        hall.Stand(nameof(RandomRotationOverTime), static root =>
        {
            var turning = root.Box(new Vector3(0f, 0.3f, 0f), new Vector3(0.9f, 0.9f, 0.9f), Things.Cream).Add<RandomRotationOverTime>();
            (turning.minRotationSpeed, turning.maxRotationSpeed) = (90f, 180f);
        });

        hall.Stand(nameof(SplineIK), static root =>
        {
            var line = root.Point(default, "Line");
            // Makes the two ends of the line. Each pass has its own end variable, so each repeated
            // action turns its own point and not the last one.
            foreach (var x in (float[])[-0.9f, 0.9f])
            {
                var end = line.Point(new Vector3(x, 0.8f, 0f)).Object.Add<BezierPoint>();
                end.LocalControlPoint1 = new Vector3(-0.6f, 0f, 0f);
                // An interval of 0 makes the action run on each frame. The angle swings between
                // -70 and 70 degrees and repeats about every 1.26 s, which bends the line and with
                // it the bones.
                end.Transform.Every(0f, _ => end.Transform.LocalRotation = Quaternion.Euler(0f, 0f, 70f * System.MathF.Sin(Time.Now * 5f)));
            }

            var curve = line.Object.Add<BezierLine>();
            for (var i = 0; i < 7; i++)
            {
                // Dividing by 6f keeps the fraction: bone 3 gets 0.5, where whole numbers would
                // give 0. The seven bones run from 0 to 1 and take their colour from the same
                // fraction.
                var color = Color.Lerp(Things.Blue, Things.Cream, i / 6f);
                // The boxes start at the root's origin, since the spline and the percentage decide
                // where they belong. Only the seventh is marked as the end of the chain.
                var bone = root.Box(default, new Vector3(0.24f, 0.24f, 0.24f), color).Add<SplineIK>();
                (bone.splineRig, bone.percentPosition, bone.endOfChain) = (curve, i / 6f, i == 6);
            }
        });
        hall.Stand(nameof(PositionCopy), static root =>
        {
            var copy = root.Star(new Vector3(0f, 1f, 0f), 0.4f, Things.Gold).Add<PositionCopy>();
            // The star is no child of the circling point, so it can follow only through the copied
            // position.
            copy.positionToCopy = root.Circling(new Vector3(0f, 0.8f, 0f), 0.8f);
        });
        // The star hangs below a circling point, so the stand moves even where turning to the
        // camera alone would change little.
        hall.Stand(nameof(LookAtCam), static root => root.Circling(new Vector3(0f, 0.9f, 0f), 0.5f)
            .Star(default, 0.7f, Things.Cream).Add<LookAtCam>());
        hall.Stand(nameof(MeshRendererBlink), static root =>
        {
            var blink = root.Star(new Vector3(0f, 0.9f, 0f), 0.7f, Things.Gold).Add<MeshRendererBlink>();
            (blink.timeBetweenBlinks, blink.blinkTime) = (0.3f, 4f);
        });
        hall.Stand(nameof(InteractStar), static root =>
        {
            var star = root.Star(new Vector3(0f, 0.9f, 0f), 0.8f, Things.Gold).Add<InteractStar>();
            (star.scaleCurve, star.intervalTime, star.rotateSpeed) = (Things.Hill, 0.1f, 90f);
        });

        hall.Stand(nameof(BlendShapeBlink), static root =>
        {
            // Blinks follow each other without a pause, so an image is less likely to catch only
            // the open face.
            var blink = root.Face().Object.Add<BlendShapeBlink>();
            (blink.blendshapes, blink.blinkCurve, blink.timeBetweenBlinks, blink.blinkSpeed) = ([1], Things.Hill, 0f, 1.3f);
        });
        hall.Stand(nameof(HookStringRenderer), static root =>
        {
            var rope = root.Object.Add<LineRenderer>();
            (rope.StartWidth, rope.EndWidth) = (0.14f, 0.14f);
            // The outer points are fixed and the middle one circles, so the string changes its
            // shape while its ends stay put.
            rope.Object.Add<HookStringRenderer>().stringPoints =
                [root.Point(new Vector3(-0.9f, 0.2f, 0f)), root.Circling(new Vector3(0f, 1.2f, 0f), 0.5f),
                    root.Point(new Vector3(0.9f, 0.2f, 0f))];
        });
        hall.Stand(nameof(LineRendererPointTransforms), static root =>
        {
            var line = root.Object.Add<LineRenderer>();
            (line.StartWidth, line.EndWidth, line.StartColor) = (0.2f, 0.05f, Things.Red);
            // The line starts at a fixed point near the plinth and ends at a circling one, so it
            // both turns and changes its length.
            line.Object.Add<LineRendererPointTransforms>().lineRendererPoints =
                [root.Point(new Vector3(0f, 0.1f, 0f)), root.Circling(new Vector3(0f, 1.4f, 0f), 0.8f)];
        });
        hall.Stand(nameof(HoloRay), static root =>
        {
            var ray = root.Object.Add<HoloRay>();
            (ray.target01, ray.target02) = (root.Point(new Vector3(0f, 0.2f, 0f)), root.Circling(new Vector3(0f, 1.3f, 0f), 0.8f));
            ray.bone01 = root.Box(default, new Vector3(0.2f, 0.2f, 0.8f), Things.Blue).Transform;
            ray.bone02 = root.Box(default, new Vector3(0.2f, 0.2f, 0.8f), Things.Gold).Transform;
        });
        hall.Stand(nameof(QuadScaleToOrthographicCamera), static root =>
        {
            // The camera of the hall stays as it is, so the size has no reason to change and
            // movement is not checked. The star must still appear when the hall opens.
            var quad = root.Star(new Vector3(0f, 0.9f, 0f), 0.5f, Things.Red).Add<QuadScaleToOrthographicCamera>();
            quad.scaleFactor = 0.1f;
        }, moves: false);
    }
}
