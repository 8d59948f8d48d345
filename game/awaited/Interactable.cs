using Engine;

public sealed class Interactable : Component;
