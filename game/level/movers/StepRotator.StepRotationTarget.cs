using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

public partial class StepRotator
{
    /// <summary>A rotated object and its initial rotation.</summary>
    public sealed class StepRotationTarget(Transform transform, Space space)
    {
        private readonly ControlledTransform? controlledTransform = transform.Get<ControlledTransform>();
        private readonly RigidBody? rigidBody = transform.Get<RigidBody>();
        private readonly Quaternion baseRotation = space == Space.Self ? transform.LocalRotation : transform.Rotation;

        /// <param name="force">Whether to set a body's rotation immediately, as after loading a save. Otherwise, the body moves there and
        /// pushes other objects.</param>
        public void Apply(Quaternion rotation, Space space, bool force)
        {
            if (!transform.Exists() || (force && space == Space.World && transform.HasSavedRotation())) return;
            rotation *= baseRotation;
            if (space == Space.Self) rotation = transform.ParentTransformRotation(rotation);
            if (controlledTransform.Exists() && force) controlledTransform.WarpRotation(rotation);
            else if (controlledTransform.Exists()) controlledTransform.Rotation = rotation;
            else if (rigidBody.Exists() && !force) rigidBody.TurnTo(rotation);
            else transform.Rotation = rotation;
        }
    }
}
