public enum TouchControlType
{
    TouchStick = 0,
    Dodge = 1,
    Attack = 2,
    Interact = 3,
    Inventory = 4,
    UseInventoryItem = 5,
    Pause = 6,
    PhotoBooth = 7,
}
