/*
 * Stores a projector as a row of flags followed by the values that those flags announce. OnCreated
 * records the starting dimensions; GetState writes the ones that now differ, and SetState reads
 * them in exactly that order. Material changes pass through a ProjectorMaterialCollection, which
 * is created when first requested and dropped when another projector is assigned. Nothing in the
 * data names the values, so adding or moving one means changing both state methods together.
 */
using System.Text;
using Engine;
using QuenbyCore.Rendering;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>
/// Saves a projector, which projects a material onto surfaces: whether it is enabled, its material, and the dimensions that have been
/// changed.
/// </summary>
public sealed class ControlledProjector : ControlledRenderer
{
    /// <summary>
    /// The dimension properties and both state methods use this without a null check, so it must be
    /// set before they run.
    /// </summary>
    public Projector? projector;

    private ProjectorMaterialCollection? materialCollection;
    /// <summary>
    /// OnCreated records these baselines. If there is no projector at that time they stay 0, and a
    /// nonzero dimension then counts as changed.
    /// </summary>
    private float originalAspectRatio;
    private float originalFarClipPlane;
    private float originalFieldOfView;
    private float originalNearClipPlane;
    private float originalOrthographicSize;

    [InvokableVariable(VariableAccess.ReadWrite, "Enabled", "If true, this projector will be rendered, if false it will not")]
    public override bool Enabled
    {
        get => projector!.Enabled;
        set => projector!.Enabled = value;
    }

    [InvokableVariable(VariableAccess.ReadWrite, "Aspect Ratio", "The aspect ratio of the projection")]
    public float AspectRatio
    {
        get => projector!.AspectRatio;
        set => projector!.AspectRatio = value;
    }

    [InvokableVariable(VariableAccess.ReadWrite, "Far Clip Plane", "The far clipping plane distance in meters")]
    public float FarClipPlane
    {
        get => projector!.Far;
        set => projector!.Far = value;
    }

    [InvokableVariable(VariableAccess.ReadWrite, "Field of View", "The field of view of the projection in degrees")]
    public float FieldOfView
    {
        get => projector!.FieldOfView;
        set => projector!.FieldOfView = value;
    }

    [InvokableVariable(VariableAccess.ReadWrite, "Near Clip Plane", "The near clipping plane distance in meters")]
    public float NearClipPlane
    {
        get => projector!.Near;
        set => projector!.Near = value;
    }

    [InvokableVariable(VariableAccess.ReadWrite, "Is Orthographic", "If true, the projection is orthographic, if false it is perspective")]
    public bool Orthographic
    {
        get => projector!.Orthographic;
        set => projector!.Orthographic = value;
    }

    // The spelling mistake in the display name ("Orthograhpic") must stay, because content files refer to it.
    [InvokableVariable(VariableAccess.ReadWrite, "Orthograhpic Size", "Projection's half-size in meters when in orthographic mode")]
    public float OrthographicSize
    {
        get => projector!.OrthographicSize;
        set => projector!.OrthographicSize = value;
    }

    public override IMaterialCollection? Materials => MaterialCollection;

    /// <summary>The controlled projector. Assigning an object of another type sets the property to null.</summary>
    public override object? ControlledObject
    {
        get => projector.OrNull();
        set
        {
            projector = (value as Projector).OrNull();
            // The collection is bound to the projector it was made for, so it can't be kept for
            // another one.
            materialCollection = null;
        }
    }

    /// <summary>
    /// Creates the collection only while the projector exists and has a material to copy; otherwise
    /// returns what was made before, or null.
    /// </summary>
    private ProjectorMaterialCollection? MaterialCollection =>
        projector is { IsDestroyed: false, Material: not null }
            ? materialCollection ??= new ProjectorMaterialCollection(projector) : materialCollection;

    public override bool SetControlledObject(object? controlledObject)
    {
        // A live object of another type is refused and the current projector stays, whereas
        // assigning it to ControlledObject would clear the projector. A value that is no longer
        // alive is accepted and leaves no projector.
        if (Liveness.IsAlive(controlledObject) && controlledObject is not Projector) return false;
        ControlledObject = controlledObject;
        return true;
    }

    /// <summary>Restores the projector's state. Dimensions that weren't saved keep their current value.</summary>
    public override void SetState(IReader reader)
    {
        // Enabled and Orthographic are values themselves; the other six flags say whether data
        // follows. All eight must be read, in the order GetState writes them, before the first
        // value.
        var flags = new BooleanReader(reader);
        var isEnabled = flags.Read();
        var hasMaterials = flags.Read();
        var hasAspectRatio = flags.Read();
        var hasFarClipPlane = flags.Read();
        var hasFieldOfView = flags.Read();
        var hasNearClipPlane = flags.Read();
        Orthographic = flags.Read();
        var hasOrthographicSize = flags.Read();
        if (hasMaterials) MaterialCollection?.SetState(reader);
        if (hasAspectRatio) AspectRatio = reader.ReadSingle();
        if (hasFarClipPlane) FarClipPlane = reader.ReadSingle();
        if (hasFieldOfView) FieldOfView = reader.ReadSingle();
        if (hasNearClipPlane) NearClipPlane = reader.ReadSingle();
        if (hasOrthographicSize) OrthographicSize = reader.ReadSingle();
        // Applied last, so that a projector which the save turns on already has its material and
        // dimensions.
        Enabled = isEnabled;
    }

    public override void GetState(IWriter writer)
    {
        // Tests the field, not the property, because the property would create a collection just
        // for saving.
        var hasMaterials = materialCollection is { Initialized: true };
        // The block ends before the first value is written, so the flags precede the data. If only
        // the field of view went from 60 to 45, its flag is the one dimension flag set, and 45 is
        // the single number that follows.
        using (var flags = new BooleanWriter(writer))
        {
            flags.Write(Enabled);
            flags.Write(hasMaterials);
            flags.Write(AspectRatio != originalAspectRatio);
            flags.Write(FarClipPlane != originalFarClipPlane);
            flags.Write(FieldOfView != originalFieldOfView);
            flags.Write(NearClipPlane != originalNearClipPlane);
            flags.Write(Orthographic);
            flags.Write(OrthographicSize != originalOrthographicSize);
        }

        if (hasMaterials) materialCollection!.GetState(writer);
        // These conditions must stay the same as those of the flags; otherwise SetState would take
        // one value for another.
        if (AspectRatio != originalAspectRatio) writer.Write(AspectRatio);
        if (FarClipPlane != originalFarClipPlane) writer.Write(FarClipPlane);
        if (FieldOfView != originalFieldOfView) writer.Write(FieldOfView);
        if (NearClipPlane != originalNearClipPlane) writer.Write(NearClipPlane);
        if (OrthographicSize != originalOrthographicSize) writer.Write(OrthographicSize);
    }

    public override StringBuilder? ErrorCheck(StringBuilder? builder) => builder.AddToBuilderNotNull(projector);

    protected override void OnReset() => projector = Get<Projector>();

    protected override void OnCreated()
    {
        if (!projector.Exists()) return;
        originalAspectRatio = AspectRatio;
        originalFarClipPlane = FarClipPlane;
        originalFieldOfView = FieldOfView;
        originalNearClipPlane = NearClipPlane;
        originalOrthographicSize = OrthographicSize;
    }
}
