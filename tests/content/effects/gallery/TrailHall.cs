/*
 * Fills a hall with one stand for each of eight components that leave trails, shadows or splats
 * behind. A stand's action receives its root, builds the component with the templates it needs,
 * and adds something that sets it off: an animator, a circling point, a repeated call or a
 * simulated key. Templates made here are deactivated before components are added to them, so that
 * they don't act in the scene themselves. Lambdas that take effects from the hall's bundle capture
 * `hall`; the others are static.
 */
using Engine;

namespace Vimbrel.Content.Tests;

/// <summary>The part of the effect gallery with the trails of blades and feet.</summary>
internal static class TrailHall
{
    public static void Furnish(Hall hall)
    {
        hall.Stand(nameof(AnimationTrailCreator), static root =>
        {
            var template = new SceneObject("Template");
            template.SetActive(false);
            var ribbon = template.Add<RibbonTrail>();
            (ribbon.Color, ribbon.Seconds) = (Things.Red.WithAlpha(0.8f), 0.35f);

            var blade = root.Box(new Vector3(0f, 0.3f, 0f), new Vector3(0.12f, 1.3f, 0.12f), Things.Cream).Transform;
            // The animation clips below address the box by this name, so both must change
            // together.
            blade.Name = "Blade";
            var swinger = new AnimatorController("Swinger");
            var layer = swinger.Layer("Body");
            var rest = layer.State("Rest", new AnimationClip("Rest", 0.3f).Turn("Blade", (0f, Quaternion.Euler(0f, 0f, 70f))));
            // The blade turns by 140 degrees in 0.4 seconds, passing the upright position halfway.
            // It starts at the angle that "Rest" holds, so the change from rest to swing has no
            // jump.
            var swing = layer.State("Swing", new AnimationClip("Swing", 0.4f).Turn(
                "Blade", (0f, Quaternion.Euler(0f, 0f, 70f)), (0.2f, Quaternion.Identity), (0.4f, Quaternion.Euler(0f, 0f, -70f))));
            rest.To(swing).After(1f);
            swing.To(rest).After(1f);
            // The creator is given the state's name as text, which has to match the "Swing" state
            // above. Its two points are children of the blade and move with it; the end at 1.3 is
            // the tip, as the box is 1.3 high.
            var trail = root.Object.Add<AnimationTrailCreator>();
            trail.animator = root.Object.Add<Animator>();
            trail.animator.Controller = swinger;
            (trail.animationTrailTemplate, trail.animatorState, trail.fadeOutDuration) = (template.Add<VisualTrail>(), "Swing", 0.2f);
            (trail.pivot, trail.end) = (blade.Point(new Vector3(0f, 0.4f, 0f)), blade.Point(new Vector3(0f, 1.3f, 0f)));
        });
        hall.Stand(nameof(PlayerWeaponTrail), root =>
        {
            var slash = hall.Effects.Get<SceneObject>("Bursts/Arc")!.Copy(Vector3.Zero, Quaternion.Identity, root);
            slash.Get<MeshRenderer>()!.Enabled = true;
            var effect = slash.Add<SlashEffect>();
            (effect.alphaCurve, effect.scrollCurve, effect.speed) = (Things.Hill, Things.Rise, 2f);
            var blows = root.Point(new Vector3(0f, 0.5f, -0.6f)).Object.Add<PlayerWeaponTrail>();
            (blows.slash02Transform, blows.slash02) = (slash.Transform, effect);
            // Calls the handler directly with a made-up event, so no animation clip is needed.
            // Only the fields for `slash02` are filled, hence the number 2.
            blows.Transform.Every(0.4f, _ => blows.WeaponTrailAnimationHandler(new ClipEvent { number = 2, value = 1f }));
        });
        hall.Stand(nameof(AttackTrails), root =>
        {
            var trails = root.Object.Add<AttackTrails>();
            (trails.trailTemplate, trails.trailParent, trails.trailOffset) =
                (hall.Effects.Get<SceneObject>("Bursts/Arc")!.Transform, root, new Vector3(0f, 0.5f, -0.6f));
            // The list has a single entry, so `SetTrails` below is called with 0. Its animation
            // length of 0.45 seconds is shorter than the interval of 0.5 seconds between calls.
            trails.trailValues =
                [new AttackTrailValues { animLength = 0.45f, detachTime = 0.2f, length = Things.Rise, alpha = Things.Hill }];
            root.Every(0.5f, _ => trails.SetTrails(0));
        });
        hall.Stand(nameof(DodgeTrailCreator), root =>
        {
            var dodger = root.Object.Add<DodgeTrailCreator>();
            dodger.dodgeTrailTemplate = hall.Effects.Get<SceneObject>("Bursts/Trail")!.Get<DodgeTrail>();
            dodger.trailParent = root.Circling(new Vector3(0f, 0.5f, 0f), 0.8f);
            root.Every(0.5f, times =>
            {
                // Alternates between starting a trail and releasing it from the circling point, so
                // a full cycle takes one second and shows both states.
                if (times % 2 == 0) dodger.StartTrail();
                else dodger.Unparent();
            });
        });
        hall.Stand(nameof(WeaponTrailPoolable), static root =>
        {
            var template = new SceneObject("Template");
            template.SetActive(false);
            var trail = template.Add<WeaponTrailPoolable>();
            trail.trail = template.Add<RibbonTrail>();
            (trail.trail.Color, trail.trail.Width) = (Things.Blue, 0.5f);
            var hand = root.Circling(new Vector3(0f, 0.7f, 0f), 0.8f);
            // Captured by the action below, so it outlives a single call and remembers the trail
            // to be returned.
            WeaponTrailPoolable? present = null;
            root.Every(0.7f, times =>
            {
                // Returns the previous trail to the pool before the next one is taken, so this
                // stand holds at most one. The check also covers the first call, when there is
                // none yet.
                if (present.Exists()) PoolManager.Free(present);
                present = WeaponTrailPoolable.AddWeaponTrail(trail, hand, times);
            });
        });

        hall.Stand(nameof(PiperWingTrails), static root =>
        {
            // The state's clip moves nothing. The controller exists for its parameter, which the
            // wing trails can read through the animator.
            var controller = new AnimatorController("Bird").Float("LocomotionSpeed");
            controller.Layer("Body").State("Flying", new AnimationClip("Flying", 1f, loops: true));
            var animator = root.Object.Add<Animator>();
            animator.Controller = controller;
            // Raises the speed from 0 to 2 in steps of 0.1 and then starts over: call 20 sets 2.0,
            // call 21 sets 0. One sweep takes 2.1 seconds.
            root.Every(0.1f, times => animator.SetFloat(NameHash.Of("LocomotionSpeed"), times % 21 * 0.1f));
            var wing = root.Circling(new Vector3(0f, 0.9f, 0f), 0.8f).Object;
            var trail = wing.Add<TrailRenderer>();
            (trail.SharedMaterial, trail.StartWidth) = (new Material("Level/Trail") { Name = "Wing" }, 0.4f);
            // Colouring the shared material affects only this trail, since the material was
            // created just for it.
            trail.SharedMaterial.SetColor("_TintColor", Things.Gold);
            wing.Add<PiperWingTrails>().animator = animator;
        });
        hall.Stand(nameof(BlobShadowCreator), static root =>
        {
            var template = new SceneObject("Template");
            template.SetActive(false);
            var projector = template.Add<Projector>();
            // Turns the projector to face down. The mask 1 << 8 set below excludes layer 8 alone.
            template.Transform.Rotation = Quaternion.Euler(90f, 0f, 0f);
            (projector.Material, projector.OrthographicSize, projector.IgnoredLayers) = (new Material("Level/Shadow"), 0.6f, 1 << 8);
            root.Circling(new Vector3(0f, 0.9f, 0f), 0.5f).Star(default, 0.4f, Things.Red)
                .Add<BlobShadowCreator>().blobShadowTemplate = template.Add<BlobShadow>();
        });
        hall.Stand(nameof(SlimeTest), static root =>
        {
            var slime = root.Object.Add<SlimeTest>();
            // The projector gets a point of its own, so that turning it down doesn't turn the
            // stand's root.
            slime.projector = root.Point(new Vector3(0f, 0.5f, 0f)).Object.Add<Projector>();
            slime.projector.Transform.LocalRotation = Quaternion.Euler(90f, 0f, 0f);
            (slime.projector.Material, slime.projector.OrthographicSize) = (new Material("Level/Splat"), 1f);
            (slime.stepTime, slime.waitBeforeFade) = (0.4f, 0.1f);
            // The key goes to the input of the whole game, not to this stand, so anything else
            // that reacts to the space bar would be triggered too.
            root.Every(0.8f, static _ => Things.Tap(Key.Space));
        });
    }
}
