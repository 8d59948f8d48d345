using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>The hero's clothes. They change in stages during the story, and never back.</summary>
public sealed class PlayerAppearance : ErrorLessStateBehaviour, IStateClearable
{
    public SkinnedRenderer targetRenderer = null!;

    // Names of the shader parameters for the current clothes, the new clothes, and the blend between both.
    public string originTextureName = "_OriginTex";
    public string targetTextureName = "_TargetTex";
    public string interpolationVariableName = "_TargetAmount";

    public Texture2D[] stages = [];

    /// <summary>Duration of a change of clothes in seconds.</summary>
    public float transitionDuration = 2f;

    /// <summary>The paths on which collected orbs fly to the hero.</summary>
    public OrbPaths? orbPickupPaths;

    public PlayerGlow? glow;

    private Material? material;
    private int originTextureIndex;
    private int targetTextureIndex;
    private float t = 1f;

    public override short Identifier
    {
        get => (short)QuenbyCore.Identifiable.Identifier.GlobalPlayerAppearance;
        set { }
    }

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Managed;
    public float TransitionSpeed => 1f / transitionDuration;

    public void TransitionTo(int stage)
    {
        stage = Math.Clamp(stage, 0, Math.Max(stages.Length - 1, 0));
        if (stage <= targetTextureIndex) return;
        SetOrigin(targetTextureIndex);
        SetTarget(stage);
        t = 0f;
        Blend();
    }

    public void ClearState()
    {
        material = targetRenderer.Material;
        SetOrigin(0);
        SetTarget(0);
        t = 1f;
        ShowBlend();
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteByte(targetTextureIndex);
        writer.Write(t < 1f);
        if (t >= 1f) return;
        writer.WriteByte(originTextureIndex);
        writer.Write(t);
    }

    public override void SetState(IReader reader)
    {
        SetTarget(reader.ReadByte());
        if (reader.ReadBoolean())
        {
            SetOrigin(reader.ReadByte());
            t = reader.ReadSingle();
        }
        else
        {
            t = 1f;
        }

        ShowBlend();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        ClearState();
    }

    protected override void OnFrame()
    {
        if (t < 1f) Blend();
    }

    private void Blend()
    {
        t = MathF.Min(t + Time.Delta * TransitionSpeed, 1f);
        ShowBlend();
    }

    private void ShowBlend() => material?.SetFloat(interpolationVariableName, t);
    private void SetOrigin(int stage) => Set(originTextureName, originTextureIndex = stage);
    private void SetTarget(int stage) => Set(targetTextureName, targetTextureIndex = stage);

    /// <summary>Sets a property to the texture of a stage. Ignores unknown stages, which an old save may contain.</summary>
    private void Set(string property, int stage)
    {
        if (stage < stages.Length) material?.SetTexture(property, stages[stage]);
    }
}
