using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Creates the hero's companion, a small flying lamp. It has no collider, so nothing can bump into it or hit it.</summary>
internal static class LittleLamp
{
    /// <summary>Flying height in metres, just above the hero's hat.</summary>
    private const float Height = 1.15f;

    public static SceneObject Make()
    {
        var lamp = new SceneObject("Companion") { Tag = CompanionManager.COMPANION_TAG };
        var lift = Below(lamp.Transform, "Height", new Vector3(0f, Height, 0f));
        var avoider = Below(lift, "Avoider", default);
        var turn = Below(avoider, "Turn", default);
        var figure = Friends.Lamp();
        figure.Object.Transform.SetParent(turn, keepWorldPlacement: false);
        figure.Object.Transform.LocalScale = Vector3.One * 1.25f;
        Shine(avoider);
        var onWater = avoider.Object.Add<LightPos2Shader>();
        (onWater.lightNumber, onWater.lightRadius) = (5, 2.6f);
        Stream(figure, "LeftWing", -0.2f);
        Stream(figure, "RightWing", 0.2f);

        var animator = lamp.Add<ControlledAnimator>();
        (animator.animator, animator.Identifier) = (figure.Animator, (short)Identifier.Ignore);
        lamp.Add<NavigationAgent>().Radius = 0.2f;
        Fly(lamp.Add<CompanionNavigation>(), animator, figure, turn);
        var avoidance = lamp.Add<CompanionPlayerAvoidance>();
        avoidance.avoiderTransform = avoider;
        avoidance.heightOffset = 0.85f;
        avoidance.radius = 0.9f;
        var curiosity = lamp.Add<Curiosity>();
        (curiosity.navigation, curiosity.face) = (lamp.Get<CompanionNavigation>()!, figure.Object.Transform);
        Talk(lamp, figure);
        figure.Blinks();
        return lamp;
    }

    /// <summary>Hides the companion until the returned order is sent.</summary>
    public static Order ComesLater(SceneObject lamp)
    {
        var looks = lamp.Add<RendererPingable>();
        looks.active = false;
        looks.searchChildren = true;
        looks.includeProjectors = true;
        return Order.Switch(looks, true);
    }

    private static void Fly(CompanionNavigation navigation, ControlledAnimator animator, Figure figure, Transform turn)
    {
        figure.Skin.Object.Add<CompanionInvisibilityWarp>();
        navigation.controlledAnimator = animator;
        navigation.renderer = figure.Skin;
        navigation.rotationTransform = turn;
        (navigation.playerDistance, navigation.offScreenTimeout) = (1.2f, 1.2f);
        navigation.moveSpeed = 7f;
        navigation.moveAcceleration = 14f;
        navigation.rotationSpeed = 420f;
        navigation.brakeDistance = 2.4f;
        // Walls and the ground block the companion. When it is stuck, it can fly through walls only.
        navigation.collisionMask = 1 << Layers.Default | 1 << GameLayers.Surface;
        navigation.collisionClippingMask = 1 << GameLayers.Surface;
        (navigation.collisionRadius, navigation.collisionOffset) = (0.18f, new Vector3(0f, 0.7f, 0f));
    }

    /// <summary>Adds a trail to a wing tip, which is more visible the faster the companion flies.</summary>
    private static void Stream(Figure figure, string wing, float across)
    {
        var trail = Below(figure.Point(wing), "Tip", new Vector3(across, 0f, 0f)).Object.Add<TrailRenderer>();
        trail.Seconds = 0.35f;
        trail.StartWidth = 0.09f;
        trail.PointDistance = 0.06f;
        trail.SharedMaterial = new Material("Level/Trail") { Name = "Wing" };
        trail.SharedMaterial.SetColor("_TintColor", new Color(1f, 0.90f, 0.62f));
        trail.Object.Add<PiperWingTrails>().animator = figure.Animator;
    }

    private static void Talk(SceneObject lamp, Figure figure)
    {
        var mouth = lamp.Add<TInterpolator>();
        (mouth.durationIn, mouth.durationOut) = (0.07f, 0.09f);
        var talk = lamp.Add<CompanionTalk>();
        talk.interpolator = mouth;
        talk.animator = figure.Animator;
        talk.talkPower = 1f;
    }

    /// <summary>Adds a soft warm disc of light on the ground below a lamp.</summary>
    public static void Shine(Transform lamp, float size = 1.4f)
    {
        var light = new SceneObject("Light").Add<Projector>();
        light.Transform.SetParent(lamp, keepWorldPlacement: false);
        light.Transform.LocalRotation = Quaternion.Euler(90f, 0f, 0f);
        light.Material = new Material("Level/Decal") { Name = "Lamplight", Color = new Color(1f, 0.82f, 0.46f, 0.42f) };
        light.Material.SetTexture("_ShadowTex", Glow());
        (light.OrthographicSize, light.Far) = (size, 4f);
    }

    /// <summary>Creates the texture of the light on the ground: bright in the centre and transparent before the edge.</summary>
    private static Texture2D Glow() => Nights.Soft("Lamplight", static (x, y) => 1f - MathF.Sqrt(x * x + y * y) * 1.05f);

    private static Transform Below(Transform parent, string name, Vector3 at)
    {
        var place = new SceneObject(name).Transform;
        place.SetParent(parent, keepWorldPlacement: false);
        place.LocalPosition = at;
        return place;
    }
}
