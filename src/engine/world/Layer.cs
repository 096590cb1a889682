namespace engine;

/// <summary>What lies on the ground, what stands on it, and what is always in front.</summary>
public enum Layer { Ground, Standing, Front }
