using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// Changes the stencil values of all renderers below its targets when pinged. These renderers then cut holes into objects drawn with a
/// stencil, or are visible through them.
/// </summary>
public sealed class StencilModifierPingable : PingableStateBehaviour
{
    public const string STENCIL_PROPERTY = "_Stencil";
    public const string STENCIL_MASK_PROPERTY = "_StencilWriteMask";

    private static readonly PropertyBlock Values = new();

    public int stencil;
    public int stencilMask;
    public List<Transform> targets = [];

    private readonly List<Renderer> renderers = new(16);
    private bool targetsDirty = true;
    private bool wasActive;

    public List<Renderer> Renderers
    {
        get
        {
            if (!targetsDirty) return renderers;
            renderers.Clear();
            foreach (var target in targets)
                if (target.Exists()) target.GetAllInChildren(renderers, includeInactive: true);
            targetsDirty = false;
            return renderers;
        }
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType is PingParameterType.None or PingParameterType.Bool)
            SetStencil(parameter.parameterType == PingParameterType.None || parameter.boolParameter);
        else LogWrongTypeError(parameter);
    }

    public void SetStencil(bool useStencil)
    {
        foreach (var renderer in Renderers)
        {
            if (!renderer.Exists()) continue;
            renderer.GetPropertyBlock(Values);
            Values.SetFloat(STENCIL_PROPERTY, useStencil ? stencil : 0f);
            Values.SetFloat(STENCIL_MASK_PROPERTY, useStencil ? stencilMask : 0f);
            renderer.SetPropertyBlock(Values);
        }

        wasActive = useStencil;
    }

    public override void SetState(IReader reader)
    {
        // If the stencil values were unchanged when the game was saved and are unchanged now, the renderers must not be modified.
        var active = reader.ReadBoolean();
        if (active || wasActive) SetStencil(active);
    }

    public override void GetState(IWriter writer) => writer.Write(wasActive);
}
