/// <summary>The enabled collider of a spider. Saves store the numeric values.</summary>
public enum SpiderColliderMode
{
    NoCollision = 0,
    Agent = 1,
    Projectile = 2,
    ProjectileTrigger = 3,
}
