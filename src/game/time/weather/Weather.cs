namespace time;

/// <summary>Condition on the weather. <see cref="Clear"/> means no rain, <see cref="Rainy"/> rain of any strength.</summary>
public enum Weather { Any, Clear, Rainy }
