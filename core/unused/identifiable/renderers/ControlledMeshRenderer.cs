/*
 * Saves and restores one mesh renderer as two flags, followed by the material state only if the
 * first flag is set. SetState must read in the order in which GetState writes. The material
 * wrappers are created on first use through MaterialCollection, kept in a field, and dropped when
 * SetControlledObject assigns another renderer.
 */
using System.Text;
using Engine;
using QuenbyCore.Rendering;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Saves whether a mesh is visible, and the changes to its materials.</summary>
public sealed class ControlledMeshRenderer : ControlledRenderer
{
    public MeshRenderer? meshRenderer;

    private RendererMaterialCollection? materialCollection;

    [InvokableVariable(VariableAccess.ReadWrite, "Enabled", "If true, this renderer will be rendered, if false it will not")]
    public override bool Enabled
    {
        get => meshRenderer!.Enabled;
        set => meshRenderer!.Enabled = value;
    }

    public override IMaterialCollection? Materials => MaterialCollection;

    public override object? ControlledObject
    {
        get => meshRenderer.OrNull();
        set => SetControlledObject(value);
    }

    /// <summary>
    /// Without a renderer this returns the cached collection, or null if there is none, because new
    /// wrappers need a renderer.
    /// </summary>
    private RendererMaterialCollection? MaterialCollection =>
        meshRenderer.Exists() ? materialCollection ??= new RendererMaterialCollection(meshRenderer) : materialCollection;

    public string? GetMaterialName(int index) => MaterialCollection?.GetName(index);

    public override bool SetControlledObject(object? controlledObject)
    {
        var before = meshRenderer;
        if (!ControlledField.TrySet(ref meshRenderer, controlledObject)) return false;
        // A changed renderer needs new material wrappers.
        if (!ReferenceEquals(before, meshRenderer)) materialCollection = null;
        return true;
    }

    public override void SetState(IReader reader)
    {
        var flags = new BooleanReader(reader);
        var hasMaterials = flags.Read();
        var isEnabled = flags.Read();
        if (MaterialCollection is { } materials)
        {
            // A state without materials still resets the wrappers; otherwise changes made since it
            // was saved would stay.
            if (hasMaterials) materials.SetState(reader);
            else materials.SetDefaultState();
        }

        if (meshRenderer.Exists()) Enabled = isEnabled;
    }

    public override void GetState(IWriter writer)
    {
        // Tests the field, not the property, so that saving doesn't create wrappers for materials
        // that nobody has accessed.
        var hasMaterials = materialCollection is { Initialized: true };
        using (var flags = new BooleanWriter(writer))
        {
            flags.Write(hasMaterials);
            flags.Write(meshRenderer.Exists() && Enabled);
        }

        if (hasMaterials) materialCollection!.GetState(writer);
    }

    public override StringBuilder? ErrorCheck(StringBuilder? builder) => builder.AddToBuilderNotNull(meshRenderer);

    protected override void OnReset() => meshRenderer = Get<MeshRenderer>();
}
