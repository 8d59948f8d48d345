/// <summary>Which of a spider's two bodies is in the world. Saves hold the numbers.</summary>
public enum SpiderColliderMode
{
    NoCollision = 0,
    Agent = 1,
    Projectile = 2,
    ProjectileTrigger = 3,
}
