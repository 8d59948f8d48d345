using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Engine;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>What the game can do is there to be played: each of its parts stands somewhere.</summary>
public sealed partial class EveryPartHasAPlaceTests
{
    /// <summary>Where the parts of levels are written, one in each file.</summary>
    private static readonly string[] Folders =
        ["game/level", "game/enemies", "game/effects", "game/signals", "game/player", "core/identifiable"];

    /// <summary>Makers' own tools, which no player sees.</summary>
    private const string Tools = "game/effects/tools";

    /// <summary>These still wait for a place. Whoever gives them one takes them out.</summary>
    private const string Waiting = """
        ActivatableCollider AnimationEventRelay AnimatorFloatPingable AnimatorLayerInterpolatee
        ApplyForceAtPointHarmable AudioMorpher AxisRotateInterpolatable BackgroundLayers Bauble BlendShapeBlink BlendShapeFromStaticVec4
        BlendShapePingable Cam2World CamDir CamPosition CamZoom CamZoomMirror CameraBehaviourPingable
        CameraInterpolateTrigger CameraInterpolateTriggerPingable CameraReplacementShader CameraSizeToValue CanvasEnabledToggle
        CatapultColor ChangeMeshFromArray Cloud CloudSpawner ColliderTriggerPingableRelay ColorCorrectionMultiLookup
        CompanionInvisibilityWarp ControlledAudioSource ControlledCollider ControlledParticleSystem ControlledProjector
        ControlledTimelineDirector DisableForPlatform DrawBridge
        ElevatorDiscardSetter FallingTeethSpawner FlashTouchControlPingable FrameBufferToGlobalTex GasCloud
        GasWindShadow GeometrySquareWebsFixer GlobalShaderVariableManager GlobalVars GlowAmountAnimation
        HealthOrbSpawnPingable HoloRay HookStringRenderer IdentifiableTexture InstantiateSceneObject
        InteractButtonHintPingable InteractStar InteractableColorCode JumpTarget JumpingWorms LightCaster LightCasterCamera
        LightPos2Shader LineRendererPointTransforms LogicGate LogicGateInput LookAtCam LowViolenceParticleSystem ManualNavMeshAgent
        MaterialVariableAnimator MeshRendererBlink MockupElevator MorphAndSound MoveInterpolatable MoveTowardsPingable
        NavigatableCollider NpcBezierRoutePingable ObjectShakePingable OnPostRenderEvent PS4SceneLight ParallaxCloud ParallaxFeather
        ParallaxFirefly ParallaxGlowBlob ParallaxObjectController ParallaxPollen ParallaxRainDrop ParticleCount ParticleOffset
        ParticleSpriteCreator ParticleSystemActivatable ParticleYPosColor PatternStepTileLayoutPingable PatternlessStepTileController
        PiperWingTrails PlatformDependentDisabler PlayerAppearancePingable PlayerAttackDependableCollider PlayerBezierRoutePingable
        PlayerCanBeAttackedPingable PlayerInventoryActionSnapshotOverridePingable PlayerInvulnerablePingable PlayerNavMeshPingable
        PlayerStrikeEffectPingable PlayerSwordGlowPingable PlayerSwordSheathPingable PositionCopy PositionCurve
        PostProcessDepthGrayscale QuadScaleToOrthographicCamera RandomPingableTimer RandomRotationOverTime RandomWanderBounds
        RandomizeAnimationStart ReferenceManager RendererFloatCurvePingable
        RewindParticleEffect RotateFromStaticVec4 RotateSine RotationFromWorldPos RotationsToShader ScaleMultiplyCurve ScreenManager
        SetCameraDepthMode SetGlobalShaderVariables SetMaterialPropertyBlock SetShaderTag ShaderFloatLerp ShaderImageEffect
        ShaderImageEffectCommandBuffer ShaderRenderToTextureCommandBuffer SpawnParticlesOnShape
        SpriteSheetTextureSetter StencilModifierPingable StepRotatorActivatableMultibleTargets
        SustainedRotationAroundAxisPingable TimerGlobalShaderVariablePingable TrainManTrackPingable TrainTrack
        TransformLock TransformLockVimbrel TransformPingableTarget TriggerStay TurnOnDepthBuffer UIScreenSpaceMask UseActivatable
        UseableTypePingable VariableActivatableRelay W03DarknessLightCaster WeaponTrailPoolable WindTunnel
        """;

    [Fact]
    public void Every_mechanism_foe_hazard_and_effect_stands_in_a_room()
    {
        var source = Path.GetFullPath(Path.Combine(Here(), "../../../.."));
        var kinds = Folders.SelectMany(folder => Directory.EnumerateFiles(Path.Combine(source, folder), "*.cs",
            SearchOption.AllDirectories))
            .Where(static file => !file.Replace('\\', '/').Contains(Tools, StringComparison.Ordinal))
            .Select(static file => Path.GetFileNameWithoutExtension(file)).ToHashSet(StringComparer.Ordinal);
        var stands = Placed();
        // What another part makes by itself comes with it.
        var made = new[] { "game", "core" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(source, folder), "*.cs", SearchOption.AllDirectories))
            .SelectMany(static file => MadeByCode().Matches(File.ReadAllText(file))).Select(static match => match.Groups[1].Value)
            .ToHashSet(StringComparer.Ordinal);
        var nowhere = TypeLookup.Own.Where(type => kinds.Contains(type.Name) && !type.IsAbstract && typeof(Component).IsAssignableFrom(type)
                && !stands.Contains(type.FullName!) && !made.Contains(type.Name)).Select(static type => type.Name)
                    .Order(StringComparer.Ordinal);
        Assert.Equal("", string.Join('\n', nowhere.Except(Waiting.Split((char[])[' ', '\n'], StringSplitOptions.RemoveEmptyEntries))));
    }

    /// <summary>All kinds of components in the built game's scenes and templates.</summary>
    private static HashSet<string> Placed()
    {
        var placed = new HashSet<string>(StringComparer.Ordinal);
        foreach (var bundle in Directory.EnumerateFiles(Path.Combine(AppContext.BaseDirectory, "Game"), "*", SearchOption.AllDirectories))
        {
            using var file = File.OpenRead(bundle);
            if (file.ReadByte() != 'P' || file.ReadByte() != 'K') continue;
            file.Position = 0;
            using var archive = new ZipArchive(file);
            foreach (var entry in archive.Entries.Where(static entry =>
                Path.GetExtension(entry.Name) is ContentFiles.Scene or ContentFiles.Template))
            {
                using var text = new StreamReader(entry.Open());
                foreach (Match type in StoredType().Matches(text.ReadToEnd())) placed.Add(type.Groups[1].Value);
            }
        }

        return placed;
    }

    private static string Here([CallerFilePath] string path = "") => path;

    [GeneratedRegex("\"type\":\\s*\"([^,\"]+),")]
    private static partial Regex StoredType();

    [GeneratedRegex(@"(?:Add|Ensure|Singleton|GetOrAdd)<(\w+)>")]
    private static partial Regex MadeByCode();
}
