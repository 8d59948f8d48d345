using Engine;

public sealed class CompanionPlayerAvoidance : Component;
